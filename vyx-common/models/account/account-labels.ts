import type { TextKey } from "../../brand";
import { formatDayShort, formatTime, type Locale, type Translate } from "../../i18n";
import { SEPARATOR } from "../home";
import type { Profile, Reminder } from "../service";

export function profileNoteKey(profile: Profile, profiles: readonly Profile[]): TextKey {
  if (profile.kind === "kids") return "account.noteKids";
  const main = profiles.find(({ kind }) => kind === "adult");
  return profile.id === main?.id ? "account.noteMain" : "account.noteProfile";
}

export const reminderMeta = (
  { channel, start }: Pick<Reminder, "channel" | "start">,
  locale: Locale,
): string => `${channel.name}${SEPARATOR}${formatDayShort(start, locale)} ${formatTime(start, locale)}`;

export const footerLine = (brand: string, version: string, t: Translate): string =>
  t("account.appVersion", { brand, version });
