import { flag, map, moment, oneOf, orElse, record, text, type ValueOf } from "../values";

export const accountPreferencesRule = record(
  {
    /** By notification key. One counts as on only when it is exactly true. */
    notifications: map(flag),
  },
  {
    quality: orElse(oneOf(["auto", "high", "data-saver"]), "auto"),
    downloadsWifiOnly: orElse(flag, false),
  },
);
export interface AccountPreferences extends ValueOf<typeof accountPreferencesRule> {}

export const signedInDeviceRule = record(
  { id: text, name: text },
  {
    /** "ios", "android", "web", "tv" or a newer one. */
    platform: orElse(text, ""),
    lastSeen: moment,
  },
);
export interface SignedInDevice extends ValueOf<typeof signedInDeviceRule> {}
