import { latinDigits, typedDigits } from "../../i18n";

const E164 = /^\+[1-9]\d{7,14}$/;
const KSA_DIAL_CODE = "+966";
const KSA_MOBILE = /^5\d{8}$/;
const MIN_NATIONAL_DIGITS = 8;
const MAX_NATIONAL_DIGITS = 10;

const withoutTrunkPrefix = (national: string) => national.replace(/^0/, "");

/** A Saudi mobile number, whichever way it was written. */
export function toKsaMobile(entry: string): string | undefined {
  const national = withoutTrunkPrefix(
    latinDigits(entry)
      .replace(/[\s()-]/g, "")
      .replace(/^\+?966/, ""),
  );
  return KSA_MOBILE.test(national) ? KSA_DIAL_CODE + national : undefined;
}

/** The number with its dial code, as services take it. An entry with another dial code is somebody else's number. */
export function toE164(dialCode: string, entry: string): string | undefined {
  if (dialCode === KSA_DIAL_CODE) return toKsaMobile(entry);
  const country = typedDigits(dialCode);
  let national = typedDigits(entry);
  if (entry.trim().startsWith("+")) {
    if (!national.startsWith(country)) return undefined;
    national = national.slice(country.length);
  }
  national = withoutTrunkPrefix(national);
  if (national.length < MIN_NATIONAL_DIGITS || national.length > MAX_NATIONAL_DIGITS) return undefined;
  const number = `+${country}${national}`;
  return E164.test(number) ? number : undefined;
}

/** "50 123 4567": the last seven digits stand in groups of three and four. */
export const groupNational = (digits: string): string => digits.replace(/^(.+)(.{3})(.{4})$/, "$1 $2 $3");
