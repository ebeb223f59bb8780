import { expect, test } from "vitest";
import type { EngineAdBreak } from "../playback";
import { createFakePlayerEngine } from "./fake-player-engine";

const ad = (id: string) => ({ id, url: `https://ads/${id}` });

/** An engine that writes down what it reports. */
function recordedEngine(breaks: readonly EngineAdBreak[] = []) {
  const log: string[] = [];
  const player = createFakePlayerEngine({
    onTime: (position) => log.push(`at ${position}`),
    onPlayingChange: (playing) => log.push(playing ? "playing" : "paused"),
    onInterrupted: () => log.push("interrupted"),
    onEnded: () => log.push("ended"),
    onAdEvent: (event) => log.push(`${event.type} ${"index" in event ? event.index : event.breakId}`),
  });
  player.engine.scheduleAdBreaks(breaks);
  return { ...player, taken: () => log.splice(0) };
}

test("content is held at the first break it crosses until the pod is over", () => {
  const { engine, state, emitEngineTime, adComplete, taken } = recordedEngine([
    { id: "later", position: 40, ads: [ad("c")] },
    { id: "mid", position: 30, ads: [ad("a"), ad("b")] },
  ]);
  emitEngineTime(20);
  emitEngineTime(45);
  emitEngineTime(46);
  expect(taken()).toEqual(["at 20", "at 30", "adStart 0"]);
  adComplete();
  engine.skipAd();
  expect(taken()).toEqual(["adEnd 0", "adStart 1", "breakEnd mid"]);
  expect(state.position).toBe(30);
  emitEngineTime(35);
  expect(taken()).toEqual(["at 35"]);
});

test("a break without ads waits for them, for its end or for a seek", () => {
  const { engine, state, emitEngineTime, adFail, taken } = recordedEngine([{ id: "mid", position: 10 }]);
  emitEngineTime(10);
  expect(taken()).toEqual(["at 10", "due mid"]);
  engine.seek(5);
  expect(state.held).toBeNull();
  emitEngineTime(12);
  engine.scheduleAdBreaks([{ id: "mid", position: 10, ads: [ad("a")] }]);
  adFail();
  expect(taken()).toEqual(["at 5", "at 10", "due mid", "adStart 0", "adError 0", "breakEnd mid"]);
});

test("content ends after its last break", () => {
  const { engine, emitEnded, taken } = recordedEngine([{ id: "post", position: "end" }]);
  emitEnded();
  expect(taken()).toEqual(["due post"]);
  engine.dropAdBreak("post");
  expect(taken()).toEqual(["ended"]);
});

test("only the first play enters the opening break", () => {
  const { engine, adComplete, taken } = recordedEngine([{ id: "pre", position: "start", ads: [ad("a")] }]);
  engine.play();
  adComplete();
  engine.scheduleAdBreaks([{ id: "pre", position: "start", ads: [ad("a")] }]);
  engine.play();
  expect(taken()).toEqual(["playing", "adStart 0", "adEnd 0", "breakEnd pre", "playing"]);
});

test("a live stream counts from where it was joined", () => {
  const { engine, emitEngineTime, taken } = recordedEngine();
  emitEngineTime(100);
  engine.load({ streamUrl: "live", live: true });
  emitEngineTime(130);
  engine.seek(10);
  emitEngineTime(111);
  expect(taken()).toEqual(["at 100", "at 0", "at 30", "at 10", "at 11"]);
});

test("an interruption needs playback that is wanted", () => {
  const { engine, interrupt, focusGained, taken } = recordedEngine();
  interrupt();
  focusGained();
  expect(taken()).toEqual([]);
  engine.play();
  interrupt({ stoppedFirst: true });
  focusGained();
  interrupt();
  expect(taken()).toEqual(["playing", "paused", "interrupted", "playing", "interrupted", "paused"]);
});
