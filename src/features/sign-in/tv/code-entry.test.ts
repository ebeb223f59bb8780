import { expect, test } from "vitest";
import { ApiError } from "vyx-common/models/service";
import * as entries from "./code-entry";

const first = entries.startEntry(0, { challengeId: "first" });
const checkingFirst = entries.checking(entries.typed(first, "111-111"));
const expired = new ApiError(409, "CODE_EXPIRED");

test("a wrong code stays for correction, with the reason beside it", () => {
  const { step, code, fieldError, status } = entries.checkFailed(
    { ...checkingFirst, status: "A new code is on its way." },
    "first",
    new ApiError(422, "CODE_INVALID"),
    "Wrong.",
  );
  expect({ phase: step.phase, code, fieldError, status }).toEqual({
    phase: "entry",
    code: "111111",
    fieldError: "Wrong.",
    status: undefined,
  });
});

test("what becomes of a code says nothing about the one that replaced it", () => {
  const second = entries.codeSent(checkingFirst, 5000, { challengeId: "second", expiresInSec: 60 }, "Sent.");
  expect(second).toMatchObject({ code: "", status: "Sent.", lifetimeSec: 60, step: { phase: "entry" } });
  expect(entries.checkFailed(second, "first", expired, "Expired.")).toBe(second);
  expect(entries.checkFailed(second, "second", expired, "Expired.")).toMatchObject({
    status: "Expired.",
    step: { phase: "expired" },
  });
});

test("a new code doesn't undo a sign-in", () => {
  const signedIn = entries.checkPassed(checkingFirst, "done");
  expect(signedIn.step.phase).toBe("signedIn");
  expect(entries.codeSent(signedIn, 5000, { challengeId: "second" }, "Sent.")).toBe(signedIn);
});
