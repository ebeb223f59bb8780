import type { TextKey } from "../../brand";
import { formatDayShort, formatTime, type Locale, localDate, type Translate } from "../../i18n";
import { SEPARATOR } from "../home";
import type { SignedInDevice } from "./account-records";

export const PLATFORM_KEY: Readonly<Record<string, TextKey>> = Object.freeze({
  ios: "account.platformIos",
  android: "account.platformAndroid",
  web: "account.platformWeb",
  tv: "account.platformTv",
});

/** How many devices show before the list is opened. */
export const DEVICE_LIMIT = 4;

function lastSeen(time = "", locale: Locale, now: Date, t: Translate): string {
  const day = localDate(time);
  if (!day) return "";
  return day === localDate(now)
    ? t("account.seenToday", { time: formatTime(time, locale) })
    : t("account.seenOn", { day: formatDayShort(time, locale) });
}

/** "TV · Today 21:30" */
export function deviceMeta(device: SignedInDevice, t: Translate, locale: Locale, now = new Date()): string {
  // A newer service may know more kinds of devices.
  const platform = Object.hasOwn(PLATFORM_KEY, device.platform) ? PLATFORM_KEY[device.platform] : undefined;
  return [platform && t(platform), lastSeen(device.lastSeen, locale, now, t)].filter(Boolean).join(SEPARATOR);
}

export function devicesView(devices: readonly SignedInDevice[], expanded: boolean, limit = DEVICE_LIMIT) {
  const visible = expanded ? devices : devices.slice(0, limit);
  const hidden = devices.length - visible.length;
  return { visible, hidden, showMore: hidden > 0, total: devices.length };
}

export const deviceRowId = (index: number): string => `device-row-${index === 0 ? "first" : index + 1}`;

export const withoutDevice = (devices: readonly SignedInDevice[], id: string): readonly SignedInDevice[] =>
  devices.filter((device) => device.id !== id);
