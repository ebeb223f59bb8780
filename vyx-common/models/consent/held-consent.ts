import { flag, number, orElse, orNull, readValue, record, text, type ValueOf } from "../values";
import { CONSENT_NOT_GRANTED, consentChoicesRule, effectiveConsentRule } from "./consent";

const heldConsent = record(
  { signedIn: flag },
  {
    /** Null for a guest. Nobody's consent holds for another profile. */
    profileId: orNull(text),
    kids: orElse(flag, false),
    choices: orNull(consentChoicesRule),
    effective: orElse(effectiveConsentRule, CONSENT_NOT_GRANTED),
    /** When the response was taken, in ms. */
    at: orElse(number, 0),
  },
);

/** The consent in force on this device. */
export interface HeldConsent extends Omit<ValueOf<typeof heldConsent>, "signedIn"> {
  /** Null when the service responded before the viewer was known. */
  signedIn: boolean | null;
}

export function parseHeld(stored: string | null | undefined): HeldConsent | null {
  try {
    return readValue(heldConsent, JSON.parse(stored || "null")) ?? null;
  } catch {
    return null;
  }
}
