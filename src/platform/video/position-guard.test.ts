import { expect, it } from "vitest";
import { clamp } from "vyx-common/models/values";
import { createPositionGuard } from "./position-guard";

const DURATION_SEC = 3000;

function setUp({ isChannel = false } = {}) {
  let playerSec = 600;
  const seek = (sec: number) => {
    guard.sought(sec);
    playerSec = clamp(sec, 0, DURATION_SEC);
  };
  const guard = createPositionGuard({ position: () => playerSec, seek, isChannel: () => isChannel });
  return {
    guard,
    seek,
    /** Something else than the application moves the player. */
    move(sec: number) {
      playerSec = sec;
    },
    report: (sec = playerSec) => [guard.reported(sec), playerSec],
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
  { what: "a film where a voice command has sent it", movedSec: 1500, playerSec: 1500 },
  { what: "a film where it was sent before it stopped", soughtSec: 1000, movedSec: 0, playerSec: 1000 },
  { what: "a channel where it was", isChannel: true, movedSec: 1500, playerSec: 600 },
  { what: "a channel whose window has moved on", isChannel: true, movedSec: 300, playerSec: 300 },
  {
    what: "a channel at the start of its window",
    isChannel: true,
    soughtSec: -1000,
    lateSec: 600,
    playerSec: 0,
  },
])("leaves $what", ({ isChannel, soughtSec, lateSec, movedSec, playerSec }) => {
  const { seek, move, report } = setUp({ isChannel });
  report();
  if (soughtSec !== undefined) seek(soughtSec);
  if (lateSec !== undefined) report(lateSec);
  if (movedSec !== undefined) move(movedSec);
  expect(report()[1]).toBe(playerSec);
});
