import { expect, it } from "vitest";
import { afterPoll } from "./use-live-pill";

const failed = { status: "rejected", reason: new Error() } as const;
const answered = <Value>(value: Value) => ({ status: "fulfilled", value }) as const;
const match = { matchId: "a" };
const now = { now: "", matches: [], channels: [] };

it("keeps what it had of what fails or is known to be incomplete", () => {
  const first = afterPoll({}, answered({ matches: [match] as never }), answered(now));
  expect(first).toEqual({ matches: [match], live: now });
  expect(afterPoll(first, failed, answered({ ...now, now: "later", degraded: true }))).toEqual(first);
  expect(afterPoll(first, answered({ matches: [] }), failed)).toEqual({ matches: [], live: now });
});
