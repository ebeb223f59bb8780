import type { Profile } from "../service";

/** A group of the account page. */
export type AccountSection =
  | "profiles"
  | "mylist"
  | "notifications"
  | "reminders"
  | "settings"
  | "playback"
  | "plan"
  | "devices"
  | "help"
  | "signout"
  | "kids";

const ADULT: readonly AccountSection[] = [
  "profiles",
  "mylist",
  "notifications",
  "reminders",
  "settings",
  "playback",
  "devices",
  "help",
  "signout",
];
const KIDS: readonly AccountSection[] = ["profiles", "mylist", "kids", "settings", "help"];

const NOTIFICATION_SECTIONS: readonly AccountSection[] = ["notifications", "reminders"];
const APP_SETTINGS_SECTIONS: readonly AccountSection[] = ["settings", "playback"];

/** Groups that can be switched off; one that isn't named shows. */
export interface ShownGroups {
  notifications?: boolean;
  appSettings?: boolean;
}

export function sectionsFor(
  profile: Pick<Profile, "kind"> | null,
  { notifications, appSettings }: ShownGroups = {},
): readonly AccountSection[] {
  const hidden = [
    ...(notifications === false ? NOTIFICATION_SECTIONS : []),
    ...(appSettings === false ? APP_SETTINGS_SECTIONS : []),
  ];
  return (profile?.kind === "kids" ? KIDS : ADULT).filter((section) => !hidden.includes(section));
}
