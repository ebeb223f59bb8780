import { expect, it, vi } from "vitest";
import type { AdState } from "vyx-common/models/ads";
import { byTestID, draw, tap } from "../../testing/render";
import { AdOverlay } from "./ad-overlay";

const PLACE = { start: 0, end: 0, bottom: 0 };
const ad: AdState = { kind: "ad", breakId: "b", ad: 1, count: 2, remainingSec: 65, skippable: true };

/** Without the marks that keep a time in its order. */
const textOf = (testID: string) => byTestID(testID)?.textContent?.replace(/[\u2066\u2069]/g, "");

it("tells which ad is on, and skips it once that is allowed", async () => {
  const onSkip = vi.fn();
  const overlay = (canSkip?: boolean) => (
    <AdOverlay tv place={PLACE} state={ad} canSkip={canSkip} onSkip={onSkip} />
  );
  const { redraw, unmount } = await draw(overlay(false), "en", "tv");
  expect([textOf("player-ad-badge"), textOf("player-ad-counter")]).toEqual(["Ad", "1 of 2 · 1:05"]);
  expect(byTestID("player-ad-skip")).toBeNull();
  await redraw(overlay(true));
  await tap("player-ad-skip");
  expect(onSkip).toHaveBeenCalledOnce();
  await redraw(overlay());
  expect(byTestID("player-ad-skip")).not.toBeNull();
  await unmount();
});

it("tells how long a slate takes", async () => {
  const slate: AdState = { kind: "slate", breakId: "b", remainingSec: 3725 };
  const { unmount } = await draw(<AdOverlay tv={false} place={PLACE} state={slate} onSkip={() => {}} />);
  expect([textOf("player-ad-slate"), textOf("player-ad-counter")]).toEqual([
    "The match resumes in",
    "1:02:05",
  ]);
  expect(byTestID("player-ad-skip")).toBeNull();
  await unmount();
});
