import type { Locale } from "../brand";
import type { DirectionPort, StoragePort } from "../models/ports";

export type Direction = "ltr" | "rtl";

export const RTL_RELOAD_KEY = "app.rtlReloadAt";
const RELOAD_GUARD_MS = 60_000;

const DIRECTIONS: Readonly<Record<Locale, Direction>> = { en: "ltr", ar: "rtl" };

export const localeDirection = (locale: Locale): Direction => DIRECTIONS[locale];

function reloadedJustNow(record: string | null, direction: Direction, now: number): boolean {
  const [reloadedFor, at] = (record ?? "").split(" ");
  if (reloadedFor !== direction || !at) return false;
  // A time that lies ahead was written before the device's clock was set right.
  const age = now - Number(at);
  return age >= 0 && age < RELOAD_GUARD_MS;
}

/**
 * Makes the layout direction that of a language, which takes a reload. Returns whether one was started: not
 * again right after another for the same direction, since a platform may not follow.
 */
export async function ensureLayoutDirection(
  locale: Locale,
  port: DirectionPort,
  storage: StoragePort,
  reload: () => Promise<void>,
  now: () => number = Date.now,
): Promise<boolean> {
  const direction = localeDirection(locale);
  const rtl = direction === "rtl";
  if (port.isRtl() === rtl) return false;
  port.apply(rtl);
  try {
    if (reloadedJustNow(await storage.get(RTL_RELOAD_KEY), direction, now())) return false;
    await storage.set(RTL_RELOAD_KEY, `${direction} ${now()}`);
    await reload();
    return true;
  } catch {
    return false;
  }
}
