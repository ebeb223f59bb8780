import { typedDigits } from "../../i18n";
import type { Profile } from "../service/me";

export const PIN_LENGTH = 4;

export const pinDigits = (text: string): string => typedDigits(text).slice(0, PIN_LENGTH);

export const pinComplete = (text: string): boolean => /^[0-9]{4}$/.test(text);

/** Why a PIN is asked for: to open a locked profile, or to leave a locked kids profile. */
export interface PinPurpose {
  kind: "unlock" | "exit";
  /** Whose PIN it is. */
  profile: Profile;
}

export function pinPurpose(active: Profile | null, chosen: Profile): PinPurpose | null {
  if (chosen.kind === "adult" && chosen.hasPin) return { kind: "unlock", profile: chosen };
  const leavesKids = active !== null && active.id !== chosen.id && active.kind === "kids" && active.hasPin;
  return leavesKids ? { kind: "exit", profile: active } : null;
}

/** Also when only the service knows of the lock. */
export const askedPin = (active: Profile | null, chosen: Profile): PinPurpose =>
  pinPurpose(active, chosen) ?? { kind: "unlock", profile: chosen };
