import type { TextKey } from "../../brand";
import { groupNational, toE164 } from "./phone-number";
import type { SignInMode } from "./sign-in-modes";

/** The identifier as sent and as displayed, or the error in the entry. */
export type IdentifierCheck = { ok: true; identifier: string; shown: string } | { ok: false; error: TextKey };

export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim());

export function identifierFrom(mode: SignInMode, entry: string, dialCode: string): IdentifierCheck {
  if (mode === "email") {
    const address = entry.trim();
    return isEmail(address)
      ? { ok: true, identifier: address, shown: address }
      : { ok: false, error: "signin.badEmail" };
  }
  const number = toE164(dialCode, entry);
  return number
    ? { ok: true, identifier: number, shown: `${dialCode} ${groupNational(number.slice(dialCode.length))}` }
    : { ok: false, error: "signin.badNumber" };
}
