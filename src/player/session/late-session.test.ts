import { expect, it } from "vitest";
import type { FeatureState } from "vyx-common/models/availability";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createListeners } from "vyx-common/models/ports";
import { ApiError } from "vyx-common/models/service";
import { type SessionFields, startLateSession } from "./late-session";

const SESSION = { sessionId: "s1", heartbeatSec: 5 };
const DOWN = new ApiError(503, "MAINTENANCE");

/** A picture and a service that a test switches on and off, and whose starts it answers. */
function setUp({ isPlaying = true, isPaused = false, isUp = true, isTitle = false } = {}) {
  const timers = createFakeTimers();
  const [pictureChanges, serviceChanges] = [createListeners(), createListeners()];
  const said: string[] = [];
  let answer: (response: SessionFields | ApiError) => void = () => {};
  const giveUp = startLateSession({
    picture: { isPlaying: () => isPlaying, isPaused: () => isPaused, subscribe: pictureChanges.add },
    timers,
    availability: {
      featureState: () => ({ state: isUp ? "available" : "unavailable" }) as FeatureState,
      beforeAction(feature) {
        said.push(`check ${feature}`);
        return { state: "available" };
      },
      subscribe: serviceChanges.add,
    },
    start() {
      said.push("start");
      return new Promise<SessionFields>((resolve, reject) => {
        answer = (response) => (response instanceof ApiError ? reject(response) : resolve(response));
      });
    },
    stopLate: (sessionId) => said.push(`stop ${sessionId}`),
    onStarted: ({ sessionId }) => said.push(`started ${sessionId}`),
    onRefused: (error) => said.push(`refused ${(error as ApiError).code}`),
    onResumed: isTitle ? () => said.push("resumed") : undefined,
  });
  return {
    timers,
    giveUp,
    play(value: boolean) {
      isPlaying = value;
      pictureChanges.emit();
    },
    /** A picture that is to play again takes a moment until it does. */
    pause(value: boolean) {
      isPaused = value;
      if (value) isPlaying = false;
      pictureChanges.emit();
    },
    serve(value: boolean) {
      isUp = value;
      serviceChanges.emit();
    },
    async respond(response: SessionFields | ApiError) {
      answer(response);
      await new Promise((resolve) => setTimeout(resolve));
    },
    news: () => said.splice(0),
  };
}

it("starts a session once the service is back, and looks for that by itself", async () => {
  const { timers, serve, play, respond, news } = setUp({ isUp: false });
  expect(news()).toEqual(["check playbackStart"]);
  timers.advance(10_000);
  expect(news()).toEqual(["check playbackStart", "check playbackStart"]);
  serve(true);
  serve(true);
  play(true);
  expect(news()).toEqual(["start"]);
  await respond(SESSION);
  serve(false);
  serve(true);
  expect(news()).toEqual(["started s1"]);
  expect(timers.pending()).toBe(0);
});

it("leaves the other screens alone while the picture is paused", () => {
  const { timers, play, serve, news } = setUp({ isPlaying: false, isUp: false });
  serve(true);
  timers.advance(60_000);
  expect(news()).toEqual(["check playbackStart"]);
  play(true);
  expect(news()).toEqual(["start"]);
});

it.each([
  { what: "a title", isTitle: true, news: ["resumed"] },
  { what: "a channel", isTitle: false, news: ["start"] },
])("lets $what go on after a pause in its own way", ({ isTitle, news: expected }) => {
  const { pause, play, news } = setUp({ isPlaying: false, isPaused: true, isTitle });
  pause(false);
  play(true);
  expect(news()).toEqual(expected);
});

it("leaves a title that goes on without the service as it is", () => {
  const { pause, play, serve, news } = setUp({ isUp: false, isTitle: true });
  pause(true);
  pause(false);
  play(true);
  news();
  serve(true);
  expect(news()).toEqual(["start"]);
});

it("tries again less and less often while the service fails", async () => {
  const { timers, respond, news } = setUp();
  for (const delayMs of [2000, 4000, 8000]) {
    expect(news()).toEqual(["start"]);
    await respond(DOWN);
    timers.advance(delayMs - 1);
    expect(news()).toEqual([]);
    timers.advance(1);
  }
  expect(news()).toEqual(["start"]);
});

it("says so when the service refuses, and asks no more", async () => {
  const { timers, play, respond, news } = setUp();
  await respond(new ApiError(403, "KIDS_BEDTIME"));
  play(false);
  play(true);
  timers.advance(60_000);
  expect(news()).toEqual(["start", "refused KIDS_BEDTIME"]);
});

it("stops a session that comes too late", async () => {
  const { giveUp, respond, news } = setUp();
  giveUp();
  await respond(SESSION);
  expect(news()).toEqual(["start", "stop s1"]);
});
