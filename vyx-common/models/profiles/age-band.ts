import type { TextKey } from "../../i18n";

/** The name of an age band; anything unknown counts as the middle one. */
export function ageBandKey(band?: string | null): TextKey {
  return band === "0-4" || band === "9-12" ? `profile.age.${band}` : "profile.age.5-8";
}
