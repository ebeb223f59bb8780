import { expect, test } from "vitest";
import { identifierFrom } from "./identifier";
import { signInModes } from "./sign-in-modes";

test.each([
  ["+971", "050 123 4567", "+971501234567"],
  ["+971", "+971 (0)50-123-4567", "+971501234567"],
  ["+971", "50 123 45", undefined],
  ["+971", "50 123 45 67 89", undefined],
  ["+971", "٠٥٠ ١٢٣ ٤٥٦٧", "+971501234567"],
  ["+966", "+۹۶۶ ۵۱۲۳۴۵۶۷۸", "+966512345678"],
  ["+44", "+44 7700 900123", "+447700900123"],
  ["+971", "+44 7700 900123", undefined],
  ["+966", "0512345678", "+966512345678"],
  ["+966", "+966 51 234 5678", "+966512345678"],
  ["+966", "966512345678", "+966512345678"],
  ["+966", "412345678", undefined],
  ["+966", "51.234.5678", undefined],
])("with %s, %s is %s", (dialCode, entry, identifier) => {
  const check = identifierFrom("phone", entry, dialCode);
  expect(check.ok ? check.identifier : undefined).toBe(identifier);
});

test("a number is shown in groups", () => {
  const shown = (dialCode: string, entry: string) => identifierFrom("phone", entry, dialCode);
  expect(shown("+971", "501234567")).toMatchObject({ shown: "+971 50 123 4567" });
  expect(shown("+1", "2025550123")).toMatchObject({ shown: "+1 202 555 0123" });
  expect(shown("+968", "92123456")).toMatchObject({ shown: "+968 9 212 3456" });
});

test.each([
  [" Mona@Example.com ", "Mona@Example.com"],
  ["mona@example", undefined],
  ["mona@.com", undefined],
  ["mona@@example.com", undefined],
  ["mo na@example.com", undefined],
])("as an address, %j is %s", (entry, identifier) => {
  const check = identifierFrom("email", entry, "");
  expect(check.ok ? check.identifier : undefined).toBe(identifier);
});

test.each([
  [{}, ["email", "phone"]],
  [{ "signin.sms": false }, ["email", "phone"]],
  [{ "signin.sms": false, "signin.whatsapp": false }, ["email"]],
  [{ "signin.email": false }, ["phone"]],
  [{ "signin.email": false, "signin.sms": false, "signin.whatsapp": false }, ["email", "phone"]],
])("switches %j offer %j", (switches, modes) => {
  expect(signInModes(switches as Record<string, boolean>)).toEqual(modes);
});
