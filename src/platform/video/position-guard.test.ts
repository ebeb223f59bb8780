import { expect, it } from "vitest";
import { createPositionGuard } from "./position-guard";

const DURATION_SEC = 3000;

function setUp({ isChannel = false } = {}) {
  let playerSec = 600;
  const seek = (sec: number) => {
    guard.sought(sec);
    playerSec = Math.min(sec, DURATION_SEC);
  };
  const guard = createPositionGuard({ position: () => playerSec, seek, isChannel: () => isChannel });
  return {
    guard,
    seek,
    /** Something else than the application moves the player. */
    move(sec: number) {
      playerSec = sec;
    },
    report: (sec = playerSec, ownSec = sec) => [guard.reported(sec, ownSec), playerSec],
  };
}

it("leads the player back from where nobody sent it, past reports that are older than that", () => {
  const { move, report } = setUp();
  expect(report()).toEqual([true, 600]);
  move(0);
  expect(report()).toEqual([false, 600]);
  expect(report(0.25)).toEqual([false, 600]);
  expect(report()).toEqual([true, 600]);
});

it("follows the application's seeks, wherever they end, a headset's short ones, and another stream", () => {
  const { guard, seek, move, report } = setUp();
  report();
  seek(2 * DURATION_SEC);
  expect(report()).toEqual([true, DURATION_SEC]);
  seek(100);
  expect(report(DURATION_SEC)).toEqual([false, 100]);
  expect(report()).toEqual([true, 100]);
  move(115);
  expect(report()).toEqual([true, 115]);
  guard.reset();
  move(0);
  expect(report()).toEqual([true, 0]);
});

it.each([
  { what: "a film where a voice command has sent it", isChannel: false, playerSec: 1500 },
  { what: "a channel where it was", isChannel: true, playerSec: 600 },
])("leaves $what", ({ isChannel, playerSec }) => {
  const { move, report } = setUp({ isChannel });
  report();
  move(1500);
  expect(report()[1]).toBe(playerSec);
});

it("follows a channel whose dates have a gap, for its picture goes on", () => {
  const { move, report } = setUp({ isChannel: true });
  report(600, 90);
  move(700);
  expect(report(700, 84)).toEqual([true, 700]);
});
