import type { TextKey } from "../../brand";

const LONG_ENOUGH = 8;

/** The lowest score of a password that may be used. */
export const MIN_SCORE = 2;

export type PasswordScore = 0 | 1 | 2 | 3 | 4;

/** From 0 for none to 4 for strong; a short password never gets beyond 1. */
export function passwordScore(password: string): PasswordScore {
  const long = [...password].length >= LONG_ENOUGH;
  const merits = [
    long,
    /\p{Lu}/u.test(password) && /\p{Ll}/u.test(password),
    /\p{N}/u.test(password),
    /[^\p{L}\p{N}\s]/u.test(password),
  ];
  const points = merits.filter(Boolean).length;
  return (long ? points : Math.min(1, points)) as PasswordScore;
}

export const meterLabelKey = (password: string): TextKey =>
  password ? `password.meter${passwordScore(password)}` : "password.meterEmpty";
