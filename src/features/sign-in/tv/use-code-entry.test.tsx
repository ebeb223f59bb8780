/*
 * Runs `useCodeEntry` on top of the real `useCodeCheck`, in a component that draws nothing, with
 * the service calls, the session and the availability replaced. A test queues its answers first,
 * acts through the helpers, and then reads the module's `step`, which each render replaces.
 * `later` holds an answer back, so that a test can choose whether a new code or the check of an
 * old one finishes first.
 */
import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ApiError } from "vyx-common/models/service";
import { AuthFlowProvider } from "vyx-common/react";
import { verifyCode } from "../../../api/client";
import { draw } from "../../../testing/render";
import { requestOneTimeCode } from "../request-one-time-code";
import { type CodeEntryStep, useCodeEntry } from "./use-code-entry";

/**
 * `vi.mock` calls are moved above the imports, so a value their factories use has to be hoisted as
 * well.
 */
const { refresh } = vi.hoisted(() => ({ refresh: vi.fn(async () => true) }));
// The rest of the client module stays real; `verifyCode` alone is replaced.
vi.mock("../../../api/client", async (load) => ({ ...(await load<object>()), verifyCode: vi.fn() }));
vi.mock("../request-one-time-code", () => ({ requestOneTimeCode: vi.fn() }));
vi.mock("../../../app/session/session-provider", () => ({
  useSessionState: () => ({ refresh, abandonSignIn: () => {} }),
}));
vi.mock("../../../app/online-reporting", () => ({
  useAvailability: () => ({ available: true, beforeAction: () => ({ state: "available" }) }),
}));

/**
 * Has no `resendAfterSec`, which counts as 0.
 */
const PARAMS = {
  challengeId: "first",
  channel: "email",
  destination: "a@b.c",
  maskedDestination: "a@b.c",
} as const;
/**
 * The 4 comes back in the expected text, "4 tries left."
 */
const WRONG = new ApiError(422, "CODE_INVALID", undefined, { attemptsLeft: 4 });

let step: CodeEntryStep;
/**
 * Does nothing until `beforeEach` has drawn, so `afterEach` can still call it if drawing failed.
 */
let unmount = async () => {};
const onRefused = vi.fn();

function CodeStep() {
  step = useCodeEntry(PARAMS, onRefused);
  return null;
}

const shown = () => {
  const { phase, code, fieldError, status } = step;
  return { phase, code, fieldError, status };
};
/**
 * The async `act` lets settled promises and the renders they cause finish before the test goes on.
 */
const type = (text: string) => act(async () => step.type(text));
const submit = () => act(async () => step.submit());
/**
 * One entry for each call, as the challenge's id and the code.
 */
const sent = () => vi.mocked(verifyCode).mock.calls;

/** A response that the test gives when it likes. */
function later<Response>() {
  // Filled before `later` returns, because a promise runs its executor at once; the spread below
  // then copies both functions.
  const settle = {} as { resolve(response: Response): void; reject(error: unknown): void };
  const promise = new Promise<Response>((resolve, reject) => {
    Object.assign(settle, { resolve, reject });
  });
  return { promise, ...settle };
}

beforeEach(async () => {
  // Also drops queued answers that a test left unused, so they can't reach the next one.
  vi.resetAllMocks();
  // Has to follow the reset, which would wipe it.
  refresh.mockResolvedValue(true);
  ({ unmount } = await draw(
    <AuthFlowProvider>
      <CodeStep />
    </AuthFlowProvider>,
  ));
});
afterEach(() => unmount());

test("after a refused code the next one is sent, and the refused one no second time", async () => {
  vi.mocked(verifyCode).mockRejectedValueOnce(WRONG).mockResolvedValueOnce({ next: "done" });
  await type("111-111");
  await submit();
  const refusal = {
    phase: "entry",
    code: "111111",
    fieldError: "That code isn't right. 4 tries left.",
    status: undefined,
  };
  expect(shown()).toEqual(refusal);
  // The code stands as it was refused, so this press calls `onRefused` and not the service.
  await submit();
  expect(onRefused).toHaveBeenCalledOnce();

  const replaced = later<{ challengeId: string }>();
  vi.mocked(requestOneTimeCode).mockReturnValueOnce(replaced.promise);
  await act(async () => void step.askNewCode());
  // The old reason is hidden while a replacement is on its way.
  expect(shown()).toEqual({ ...refusal, fieldError: undefined });
  await act(async () => replaced.reject(new ApiError(429, "RATE_LIMITED")));
  // The failed request is shown ahead of the code's own failure, which is still stored.
  expect(shown()).toEqual({ ...refusal, fieldError: "Too many attempts. Try again in a moment." });

  await type("11111");
  expect(shown()).toMatchObject({ code: "11111", fieldError: undefined });
  await type("111111");
  // Typing clears the request's error, and the digits match the failed code again, so its reason
  // returns.
  expect(shown()).toEqual(refusal);

  await type("1111111");
  // A seventh digit after a refused code starts a new entry with that digit.
  expect(shown()).toMatchObject({ code: "1", fieldError: undefined });
  await type("123456");
  await submit();
  expect(step.phase).toBe("signedIn");
  expect(sent()).toEqual([
    ["first", "111111"],
    ["first", "123456"],
  ]);
});

test("what becomes of a code says nothing about the one that replaced it", async () => {
  const replaced = later<{ challengeId: string; expiresInSec: number }>();
  const checked = later<{ next: string }>();
  vi.mocked(requestOneTimeCode).mockReturnValueOnce(replaced.promise);
  vi.mocked(verifyCode).mockRejectedValueOnce(WRONG).mockReturnValueOnce(checked.promise);
  await act(async () => void step.askNewCode());
  await type("000000");
  await submit();
  // This failure is newer than the request for a new code, so the pending request doesn't hide it.
  expect(step.fieldError).toBe("That code isn't right. 4 tries left.");
  await type("111111");
  await submit();
  await act(async () => replaced.resolve({ challengeId: "second", expiresInSec: 60 }));
  // The late answer is about "first", while "second" is now the current challenge, so it changes
  // nothing.
  await act(async () => checked.reject(new ApiError(409, "CODE_EXPIRED")));
  // 60 seconds make 1 minute.
  expect(step).toMatchObject({ phase: "entry", code: "", fieldError: undefined, minutes: 1 });
  expect(step.status).toContain("A new code is on its way to");

  vi.mocked(verifyCode).mockRejectedValueOnce(new ApiError(409, "CODE_EXPIRED"));
  await type("222222");
  await submit();
  expect(sent().at(-1)).toEqual(["second", "222222"]);
  // An expired code can't be corrected, so its reason moves from the field to the status.
  expect(shown()).toMatchObject({
    phase: "expired",
    status: "That code has expired. Send a new one.",
    fieldError: undefined,
  });

  vi.mocked(requestOneTimeCode).mockResolvedValueOnce({ challengeId: "third" });
  await act(async () => void step.askNewCode());
  expect(step.phase).toBe("entry");
});

test("a new code doesn't undo a sign-in, and one whose account can't be read is sent no second time", async () => {
  const replaced = later<{ challengeId: string }>();
  vi.mocked(requestOneTimeCode).mockReturnValueOnce(replaced.promise);
  vi.mocked(verifyCode).mockResolvedValueOnce({ next: "done" });
  const account = later<boolean>();
  refresh.mockReturnValueOnce(account.promise);
  await act(async () => void step.askNewCode());
  await type("123456");
  await submit();
  // The service accepted "123456" while this request was open, so its new challenge is dropped.
  await act(async () => replaced.resolve({ challengeId: "second" }));
  expect(step.phase).toBe("signedIn");

  await act(async () => account.resolve(false));
  expect(shown()).toMatchObject({
    phase: "entry",
    fieldError: "Something went wrong. Please try again.",
  });
  // The accepted answer is remembered for this challenge: the second press opens the session
  // without another `verifyCode`, and `refresh` answers true again.
  await submit();
  expect(step.phase).toBe("signedIn");
  expect(sent()).toHaveLength(1);
});
