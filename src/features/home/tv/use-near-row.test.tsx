import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { render } from "../../../../toolkit-web/testing";
import type { HomeFocusTarget } from "./home-focus-target";
import type { TvHomeLayout } from "./home-layout";
import { createRailController } from "./rail-controller";
import { useNearRow } from "./use-near-row";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const controller = createRailController({ gap: 0, padding: 0, inset: 0 });
const layout: TvHomeLayout = { rows: [], initial: null };

const near = new Set<number>();

function Row({ index }: { index: number }) {
  if (useNearRow(controller, index)) near.add(index);
  else near.delete(index);
  return null;
}

const ROWS = [0, 1, 2, 3, 4, 5, 6, 7];

const focusOn = (target: HomeFocusTarget, waitMs: number) =>
  act(async () => {
    controller.focused(layout, target);
    vi.advanceTimersByTime(waitMs);
  });

test("rows appear ahead of focus, and go once the page has come to rest", async () => {
  const { unmount } = await render(ROWS.map((index) => <Row key={index} index={index} />));
  expect([...near]).toEqual([0, 1, 2]);

  await focusOn({ target: "rowState", row: 4 }, 0);
  expect([...near].sort()).toEqual([0, 1, 2, 3, 4, 5, 6]);
  await focusOn({ target: "rowState", row: 4 }, 2000);
  expect([...near].sort()).toEqual([2, 3, 4, 5, 6]);

  await focusOn({ target: "heroPlay" }, 2000);
  expect([...near].sort()).toEqual([0, 1]);
  await unmount();
});
