import type { TextKey } from "../../brand";
import type { Profile } from "../service";
import type { AccountPreferences } from "./account-records";

interface Copy {
  label: TextKey;
  help: TextKey;
  testID: string;
}

/** Rows and all. */
function frozen<Table extends object>(table: Table): Table {
  for (const row of Object.values(table)) Object.freeze(row);
  return Object.freeze(table);
}

export const NOTIFY_KEYS = frozen(["newEpisodes", "reminders", "recommendations", "offers"] as const);

export const NOTIFY_COPY: Readonly<Record<(typeof NOTIFY_KEYS)[number], Copy>> = frozen({
  newEpisodes: {
    label: "account.notifyNewEpisodes",
    help: "account.notifyNewEpisodesHelp",
    testID: "switch-notify-new-episodes",
  },
  reminders: {
    label: "account.notifyReminders",
    help: "account.notifyRemindersHelp",
    testID: "switch-notify-reminders",
  },
  recommendations: {
    label: "account.notifyRecommendations",
    help: "account.notifyRecommendationsHelp",
    testID: "switch-notify-recommendations",
  },
  offers: {
    label: "account.notifyOffers",
    help: "account.notifyOffersHelp",
    testID: "switch-notify-offers",
  },
});

export const ACCOUNT_QUALITIES: readonly (Copy & { value: AccountPreferences["quality"] })[] = frozen([
  {
    value: "auto",
    label: "account.qualityAuto",
    help: "account.qualityAutoHelp",
    testID: "quality-auto",
  },
  {
    value: "high",
    label: "account.qualityHigh",
    help: "account.qualityHighHelp",
    testID: "quality-high",
  },
  {
    value: "data-saver",
    label: "account.qualityDataSaver",
    help: "account.qualityDataSaverHelp",
    testID: "quality-data-saver",
  },
]);

export const ACCOUNT_SUBTITLE_SIZES: readonly (Omit<Copy, "help"> & {
  value: NonNullable<Profile["subtitleSize"]>;
})[] = frozen([
  { value: "small", label: "account.subtitleSmall", testID: "subtitle-small" },
  { value: "medium", label: "account.subtitleMedium", testID: "subtitle-medium" },
  { value: "large", label: "account.subtitleLarge", testID: "subtitle-large" },
]);

/** The preferences to change; the rest stay as they are. */
export type PreferencesPatch = Partial<AccountPreferences>;

export const applyPreferences = (
  preferences: AccountPreferences,
  { quality, downloadsWifiOnly, notifications }: PreferencesPatch,
): AccountPreferences => ({
  ...preferences,
  ...(quality !== undefined && { quality }),
  ...(downloadsWifiOnly !== undefined && { downloadsWifiOnly }),
  notifications: { ...preferences.notifications, ...notifications },
});
