import { expect, it } from "vitest";
import { createMemoryStorage } from "vyx-common/models/memory-ports";
import { onProgressSaved } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";
import { createPendingProgress, PENDING_PROGRESS_KEY } from "./create-pending-progress";

const AT = "2025-01-01T00:00:00.000Z";

function setUp(stored?: unknown) {
  const storage = createMemoryStorage(
    stored === undefined
      ? {}
      : { [PENDING_PROGRESS_KEY]: typeof stored === "string" ? stored : JSON.stringify(stored) },
  );
  const stops: string[] = [];
  const answers = new Map<string, unknown>();
  const beats = new Map<string, () => void>();
  const back = new Set<() => void>();
  const pending = createPendingProgress({
    storage: () => storage,
    async stopSession(sessionId, positionSec) {
      stops.push(`${sessionId} ${positionSec}`);
      if (answers.has(sessionId)) throw answers.get(sessionId);
    },
    onBackOnline(listener) {
      back.add(listener);
      return () => back.delete(listener);
    },
    liveBeat: (sessionId) => beats.get(sessionId),
    now: () => Date.parse(AT),
  });
  const text = () => storage.get(PENDING_PROGRESS_KEY);
  return { storage, stops, answers, beats, back, text, ...pending };
}

it("keeps one position for each session, however fast they come", async () => {
  const { keepPosition, forgetPosition, text } = setUp();
  await Promise.all([
    keepPosition("s1", 10, "t1"),
    keepPosition("s2", 20),
    keepPosition("s1", 30, "t1"),
    forgetPosition("unknown"),
  ]);
  expect(JSON.parse((await text()) ?? "")).toEqual([
    { sessionId: "s2", positionSec: 20, at: AT },
    { sessionId: "s1", positionSec: 30, titleId: "t1", at: AT },
  ]);
  await Promise.all([forgetPosition("s1"), forgetPosition("s2")]);
  expect(await text()).toBeNull();
});

it.each([
  ["text that isn't JSON", "{", []],
  ["another record", { sessionId: "s1", positionSec: 1 }, []],
  [
    "broken entries",
    [null, { sessionId: "s1", positionSec: 1.5 }, { sessionId: "s2", positionSec: 2 }],
    ["s2"],
  ],
])("reads %s", async (_, stored, ids) => {
  const entries = await setUp(stored).pendingPositions();
  expect(entries.map(({ sessionId }) => sessionId)).toEqual(ids);
});

it("delivers what it holds, and keeps what may still be taken", async () => {
  const entries = ["ok", "gone", "down", "signed-out", "playing"].map((sessionId) => ({
    sessionId,
    positionSec: 7,
    at: AT,
  }));
  const { answers, beats, stops, flushPending, pendingPositions } = setUp(entries);
  const seen: string[] = [];
  answers.set("gone", new ApiError(404, "NOT_FOUND"));
  answers.set("down", new ApiError(503, "MAINTENANCE"));
  answers.set("signed-out", new ApiError(401, "AUTH_REQUIRED"));
  beats.set("playing", () => seen.push("beat"));
  const stopListening = onProgressSaved(() => seen.push("saved"));
  await Promise.all([flushPending(), flushPending()]);
  stopListening();
  expect(stops).toEqual(["ok 7", "gone 7", "down 7", "signed-out 7"]);
  expect(seen).toEqual(["beat", "saved"]);
  const left = (await pendingPositions()).map(({ sessionId }) => sessionId);
  expect(left).toEqual(["down", "signed-out", "playing"]);
});

it("delivers at the start and each time the connection is back", async () => {
  const { initPendingProgress, flushPending, back, stops, answers } = setUp([
    { sessionId: "s1", positionSec: 120, at: AT },
  ]);
  answers.set("s1", new ApiError(0, "NETWORK"));
  initPendingProgress();
  initPendingProgress();
  await flushPending();
  expect([back.size, stops.length]).toEqual([1, 1]);
  for (const listener of back) listener();
  await flushPending();
  expect(stops).toEqual(["s1 120", "s1 120"]);
});
