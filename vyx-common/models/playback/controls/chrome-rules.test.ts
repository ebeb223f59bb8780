import "../../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../../i18n";
import { clock, episodeLine, remainingLabel } from "./chrome-texts";
import {
  atLiveEdge,
  behindLiveSec,
  chromeHideMs,
  creditsAt,
  goLivePosition,
  inIntro,
  nextCountdownSec,
  startOverPosition,
} from "./chrome-times";

it("writes times as a clock shows them", () => {
  expect([65, 3725.9, 36_000, -3].map(clock)).toEqual(["1:05", "1:02:05", "10:00:00", "0:00"]);
  expect([remainingLabel(35, 100), remainingLabel(101, 100)]).toEqual(["-1:05", "-0:00"]);
});

it("names an episode only when it has both numbers", () => {
  const line = (seasonNumber?: number, episodeNumber?: number) =>
    episodeLine({ seasonNumber, episodeNumber }, translator("en"));
  expect([line(2, 7), line(0, 7), line(2), line()]).toEqual(["S2 E7", undefined, undefined, undefined]);
});

it("knows where the intro and the credits are", () => {
  const intro = { introStart: 10, introEnd: 40 };
  expect([9.9, 10, 39.9, 40].map((at) => inIntro(intro, at))).toEqual([false, true, true, false]);
  expect([inIntro({ introEnd: 40 }, 5), inIntro({ introStart: 40, introEnd: 10 }, 20)]).toEqual([
    false,
    false,
  ]);
  const credits = { creditsStart: 90 };
  expect([creditsAt(credits, 100), creditsAt(credits, Number.NaN), creditsAt(credits, 90)]).toEqual([
    90,
    90,
    undefined,
  ]);
  expect([creditsAt({ creditsStart: 0 }, 100), creditsAt(undefined, 100)]).toEqual([undefined, undefined]);
});

it("counts a live stream from where it was joined", () => {
  expect([behindLiveSec(100, 55.2), behindLiveSec(100, 102)]).toEqual([45, 0]);
  expect([atLiveEdge(29), atLiveEdge(30)]).toEqual([true, false]);
  expect([goLivePosition(12), startOverPosition(600), startOverPosition(-5)]).toEqual([12, -600, 0]);
});

it("takes a build's own times only when they make sense", () => {
  const times = (value: unknown) => ({ player: { chromeHideMs: value, nextCountdownSec: value } });
  expect([1500.5, 0, "9", Number.NaN].map((value) => chromeHideMs(times(value), 4000))).toEqual([
    1500.5, 4000, 4000, 4000,
  ]);
  expect([5, 1.5, -1, undefined].map((value) => nextCountdownSec(times(value), 8))).toEqual([5, 8, 8, 8]);
});
