import type { Locale } from "vyx-common/brand";
import type { Me } from "vyx-common/models/service";
import { activeProfileOf } from "vyx-common/models/session";
import { LANGUAGE_NAMES } from "../../../app/locale";
import { offeredLocales } from "../offered-locales";

export const PROFILE_ROUTE = "Profiles";

export type SignOutState = "idle" | "signing-out";

/** The name of whoever is watching. */
export const profileLine = (me: Me | null): string | null => activeProfileOf(me)?.name ?? null;

export const canSignOut = (state: SignOutState, me: Me | null): boolean =>
  state === "idle" && me?.signedIn === true;

/** A locked kids profile is left by its PIN alone: a guest may watch everything. */
export function offersSignOut(me: Me | null): boolean {
  const profile = activeProfileOf(me);
  return !(profile?.kind === "kids" && profile.hasPin);
}

export const localeChoices = (supportedLanguages: readonly string[]) =>
  offeredLocales(supportedLanguages).map((locale) => ({
    value: locale,
    label: LANGUAGE_NAMES[locale],
    locale,
  }));

/** Focus enters the row of languages at the current one. */
export const localeRedirect = (isCurrent: boolean, wasInRow: boolean): boolean => !isCurrent && !wasInRow;

export const canSwitchLocale = (
  current: Locale,
  chosen: string,
  supportedLanguages: readonly string[],
): boolean => chosen !== current && offeredLocales(supportedLanguages).some((locale) => locale === chosen);
