import { expect, test } from "vitest";
import { ApiError } from "../models/service";
import {
  type CodePhase,
  canAskNewCode,
  canVerify,
  cleanCode,
  codeRows,
  editedCode,
  newCodeState,
  phaseAfterVerify,
  phaseAfterVerifyError,
  phaseAt,
  secondsUntil,
  startTargets,
} from "./code-step";

const NOW = 1_000_000;
const failure = (code: string) => new ApiError(409, code);

test.each([
  [{ challengeId: "c" }, 600, 0],
  [{ challengeId: "c", expiresInSec: 90, resendSeconds: 30, resendAfterSec: 5 }, 90, 30],
  [{ challengeId: "c", expiresInSec: 0, resendAfterSec: 5 }, 600, 5],
  [{ challengeId: "c", resendSeconds: -5 }, 600, 0],
])("a code sent as %o works %s s, with a new one after %s s", (sent, worksSec, resendSec) => {
  expect(newCodeState(NOW, sent)).toEqual({
    challengeId: "c",
    expiresAt: NOW + worksSec * 1000,
    resendAt: NOW + resendSec * 1000,
    phase: "entry",
  });
});

test("a code that is typed or locked runs out by itself", () => {
  const phases: CodePhase[] = ["entry", "locked", "verifying", "signedIn", "elsewhereCreate", "expired"];
  const shown = (now: number) => phases.map((phase) => phaseAt(phase, now, NOW));
  expect(shown(NOW - 1)).toEqual(phases);
  expect(shown(NOW)).toEqual(["expired", "expired", "verifying", "signedIn", "elsewhereCreate", "expired"]);
  expect([NOW - 1001, NOW - 1000, NOW, NOW + 5].map((now) => secondsUntil(now, NOW))).toEqual([2, 1, 0, 0]);
});

test("of what is typed, the first six digits count", () => {
  expect([cleanCode("123-456"), cleanCode("12 34 56 78"), cleanCode("١٢٣۴۵۶")]).toEqual([
    "123456",
    "123456",
    "123456",
  ]);
  expect([
    canVerify("123-456", "entry"),
    canVerify("12345", "entry"),
    canVerify("123456", "verifying"),
  ]).toEqual([true, false, false]);
});

test.each([
  { edit: "a digit typed behind it", text: "1123341", code: "1" },
  { edit: "quick digits behind it", text: "112334123", code: "123" },
  { edit: "a digit typed in its middle", text: "1192334", code: "9" },
  { edit: "a code pasted behind it", text: "112334654321", code: "654321" },
  { edit: "a code in place of it", text: "654321", code: "654321" },
  { edit: "a digit deleted", text: "11233", code: "11233" },
  { edit: "a digit too many in the next one", text: "6543219", code: "654321" },
])("of the refused code 112334, $edit leaves $code", ({ text, code }) => {
  expect(editedCode(text, "112334")).toBe(code);
});

test.each<[outcome: string, phase: CodePhase, leadsTo: CodePhase]>([
  ["done", phaseAfterVerify("done"), "signedIn"],
  ["create", phaseAfterVerify("create"), "elsewhereCreate"],
  ["something new", phaseAfterVerify("password"), "elsewhereCreate"],
  ["an expired code", phaseAfterVerifyError(failure("CODE_EXPIRED")), "expired"],
  ["an old step", phaseAfterVerifyError(failure("WRONG_STEP")), "expired"],
  ["too many tries", phaseAfterVerifyError(failure("CODE_LOCKED")), "locked"],
  ["a wrong code", phaseAfterVerifyError(failure("CODE_INVALID")), "entry"],
  ["a failure of the device", phaseAfterVerifyError(new Error("CODE_LOCKED")), "entry"],
])("%s leads on", (_outcome, phase, leadsTo) => {
  expect(phase).toBe(leadsTo);
});

test("a new code may be asked for once its time has come, or when the old one is no use", () => {
  const may = (phase: CodePhase, now: number) => canAskNewCode(phase, now, NOW);
  expect([may("entry", NOW - 1), may("entry", NOW), may("verifying", NOW), may("signedIn", NOW)]).toEqual([
    false,
    true,
    false,
    false,
  ]);
  expect([may("locked", 0), may("expired", 0)]).toEqual([true, true]);
});

test("controls stand in rows", () => {
  expect(codeRows("entry")).toEqual([["code"], ["verify", "newCode", "changeIdentifier"]]);
  expect(codeRows("elsewhereCreate")).toEqual([["changeIdentifier"]]);
  expect(codeRows("signedIn")).toEqual([]);
  expect(startTargets(["email", "phone"])).toEqual(["modeEmail", "modePhone", "identifier", "sendCode"]);
  expect(startTargets(["phone"])).toEqual(["identifier", "sendCode"]);
});
