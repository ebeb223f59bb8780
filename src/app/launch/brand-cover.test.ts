/*
 * Plays screen changes against a cover with fake timers and compares the log of emitted states,
 * each with its count of shows and its time.
 */
import { expect, test, vi } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createBrandCover } from "./brand-cover";

// The tests call `transition` themselves, so the real source of screen changes is replaced by one
// that never emits.
vi.mock("../../nav/screen-transition", () => ({ onScreenTransition: () => () => {} }));

function setUp(buildInMs = 600) {
  const timers = createFakeTimers();
  const cover = createBrandCover({ timers, buildInMs: () => buildInMs });
  const seen: string[] = [];
  cover.subscribe(({ kind, shows }) => void seen.push(`${kind ?? "hidden"} ${shows} at ${timers.now()}`));
  return { timers, cover, seen };
}

test("covers the way into the player until its first picture, at most for the build-in", () => {
  const { timers, cover, seen } = setUp();
  cover.transition({ to: "Player", from: "Home" });
  // Ignored on the way in: a drawn player screen has no picture yet.
  cover.drawn("Player");
  timers.advance(200);
  cover.firstFrame();
  cover.transition({ to: "Player", from: "Player" });
  timers.advance(400);
  // At 600 ms the cover is still up, so nothing is emitted and the count stays 2, but the limit
  // starts anew and ends at 1200.
  cover.transition({ to: "Player", from: "Player" });
  timers.advance(1000);
  expect(seen).toEqual(["enter 1 at 0", "hidden 1 at 200", "enter 2 at 200", "hidden 2 at 1200"]);
});

test("covers the way out until the page is there, at most for a second", () => {
  const { timers, cover, seen } = setUp();
  cover.transition({ to: "Title", from: "Player" });
  // Neither a first frame nor the player's own screen ends an exit.
  cover.firstFrame();
  cover.drawn("Player");
  timers.advance(300);
  cover.drawn("Title");
  cover.transition({ to: "Title", from: "Player" });
  timers.advance(2000);
  expect(seen).toEqual(["exit 1 at 0", "hidden 1 at 300", "exit 2 at 300", "hidden 2 at 1300"]);
});

test("another change of screens uncovers, and says nothing when there was no cover", () => {
  const { timers, cover, seen } = setUp();
  cover.transition({ to: "Title", from: "Home" });
  cover.transition({ to: "Player", from: "Title" });
  // Turning round under a visible cover changes its kind without counting another show.
  cover.transition({ to: "Title", from: "Player" });
  cover.transition({ to: "Home", from: "Title" });
  expect(seen).toEqual(["enter 1 at 0", "exit 1 at 0", "hidden 1 at 0"]);
  expect(timers.pending()).toBe(0);
});
