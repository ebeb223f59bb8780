import { isRecord } from "../values";
import { CONSENT_NOT_GRANTED, type ConsentChoices, type EffectiveConsent } from "./consent";

/** The consent in force on this device. */
export interface HeldConsent {
  /** Null when the service responded before the viewer was known. */
  signedIn: boolean | null;
  kids: boolean;
  choices: ConsentChoices | null;
  effective: EffectiveConsent;
  /** When the response was taken, in ms. */
  at: number;
}

/** Nothing is granted unless it is exactly true. */
export const choicesOf = (value: unknown): ConsentChoices | null =>
  isRecord(value) ? { analytics: value.analytics === true, advertising: value.advertising === true } : null;

export const effectiveOf = (value: unknown): EffectiveConsent =>
  isRecord(value)
    ? { analytics: value.analytics === true, personalisedAds: value.personalisedAds === true }
    : { ...CONSENT_NOT_GRANTED };

export function parseHeld(text: string | null | undefined): HeldConsent | null {
  let stored: unknown;
  try {
    stored = JSON.parse(text || "null");
  } catch {
    return null;
  }
  if (!isRecord(stored) || typeof stored.signedIn !== "boolean") return null;
  return {
    signedIn: stored.signedIn,
    kids: stored.kids === true,
    choices: choicesOf(stored.choices),
    effective: effectiveOf(stored.effective),
    at: typeof stored.at === "number" ? stored.at : 0,
  };
}
