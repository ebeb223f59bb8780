import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import { ApiError, NETWORK_ERROR } from "./api-error";
import { errorText } from "./error-text";

const generic = "Something went wrong. Please try again.";
const failure = (code: string, details?: unknown, retryAfterMs?: number) =>
  new ApiError(400, code, "S-1", details, undefined, retryAfterMs);

it.each<[text: string, error: unknown]>([
  [generic, new Error("captcha")],
  [generic, failure("INTERNAL")],
  ["You're offline. Check your connection and try again.", failure(NETWORK_ERROR)],
  ["That code isn't right. 0 tries left.", failure("CODE_INVALID", { attemptsLeft: 0 })],
  ["That code isn't right. Check it and try again.", failure("CODE_INVALID", { attemptsLeft: "2" })],
  ["That password is not right. 2 tries left.", failure("PASSWORD_INVALID", { attemptsLeft: 2 })],
  ["Your password needs a number.", failure("PASSWORD_RULE", { needs: "a number" })],
  ["Your password needs to meet the password rules.", failure("PASSWORD_RULE", { needs: "toString" })],
  ["Too many wrong PINs. Try again in 1 min.", failure("PIN_LOCKED", { retryAfterSec: 30 }, 600_000)],
  ["Too many wrong PINs. Try again in 2 min.", failure("PIN_LOCKED", { retryAfterSec: 61 })],
  ["Too many wrong PINs. Try again in 2 min.", failure("PIN_LOCKED", undefined, 90_000)],
  ["Too many wrong PINs. Try again later.", failure("PIN_LOCKED")],
  ["You can ask for a new code in 599 seconds.", failure("RESEND_TOO_SOON", { retryAfterSec: 599 })],
  ["Wait a moment before asking for a new code.", failure("RESEND_TOO_SOON", { retryAfterSec: 600 })],
  ["Too many attempts. Try again in 9 seconds.", failure("RATE_LIMITED", { retryAfterSec: 9 })],
])("%s", (text, error) => {
  expect(errorText(translator("en"), error)).toBe(text);
});
