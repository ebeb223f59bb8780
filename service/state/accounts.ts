import type { ProfileKind } from "vyx-common/models/service";
import type { Account, KidsRules, Profile, ServiceData } from "./records";
import type { StoredSecret } from "./secret";

export interface NewProfile {
  id: string;
  name: string;
  kind: ProfileKind;
  avatarColour: string;
  pin?: StoredSecret;
  kids?: KidsRules;
}

export const newProfile = (given: NewProfile): Profile => ({
  id: given.id,
  name: given.name,
  kind: given.kind,
  avatarColour: given.avatarColour,
  language: "en",
  autoplayNext: given.kind === "adult",
  autoplayPreviews: true,
  subtitleSize: "medium",
  pin: given.pin ?? null,
  wrongPins: 0,
  pinLockedUntil: 0,
  kids: given.kids ?? null,
  watched: { day: "", sec: 0 },
  marks: { myList: {}, favourite: {}, like: {} },
  progress: {},
  syncOutcomes: {},
  recentSearches: [],
  reminders: [],
});

export const newAccount = (id: string, identifier: string): Account => ({
  id,
  identifiers: [identifier],
  password: null,
  passkeys: [],
  plan: { name: "Pandovira Free", quality: "Full HD", maxStreams: 3 },
  preferences: {
    quality: "auto",
    downloadsWifiOnly: true,
    notifications: { newEpisodes: true, reminders: true, recommendations: false, offers: false },
  },
  profiles: [],
  sessions: [],
});

export const accountOf = (data: ServiceData, identifier: string): Account | undefined =>
  data.accounts.find((account) => account.identifiers.includes(identifier));
