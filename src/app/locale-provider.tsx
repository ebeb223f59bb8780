/*
 * Wraps the library's language state for the app and keeps code outside the component tree in step
 * with it. A change goes from `setLocale` to the chosen locale and the library, and the resulting
 * render lets `ActiveLocale` update the current locale and tell the platform.
 */
import { type ReactNode, useLayoutEffect } from "react";
import type { Locale } from "vyx-common/brand";
import { brand } from "vyx-common/brand/pandovira";
import { I18nProvider, type I18nState, useI18n as useLibraryI18n } from "vyx-common/react";
import { tellScreenLanguage } from "../platform/window/screen-language";
import { chooseLocale, MESSAGES, setCurrentLocale } from "./locale";

export interface AppI18n extends Pick<I18nState, "locale" | "dir" | "t"> {
  setLocale(locale: Locale): void;
}

/**
 * Keyed by the library's state object, so callers share one record per state, and an entry can be
 * collected together with its state.
 */
const records = new WeakMap<I18nState, AppI18n>();

function recordOf(state: I18nState): AppI18n {
  const { locale, dir, t } = state;
  const record = records.get(state) ?? {
    locale,
    dir,
    t,
    setLocale(next) {
      // The choice is noted first and doesn't depend on the library's promise, whose rejection is
      // ignored.
      chooseLocale(next);
      state.setLocale(next).catch(() => {});
    },
  };
  records.set(state, record);
  return record;
}

/** The language on screen and its texts. The same record until the language changes. */
export const useI18n = (): AppI18n => recordOf(useLibraryI18n());
export const useT = () => useI18n().t;

function ActiveLocale() {
  const { locale } = useLibraryI18n();
  // A layout effect runs before the screen is painted. `ActiveLocale` also stands before the
  // children, so their own layout effects already find the new locale.
  useLayoutEffect(() => {
    setCurrentLocale(locale);
    tellScreenLanguage(locale);
  }, [locale]);
  return null;
}

export const LocaleProvider = ({ initial, children }: { initial: Locale; children?: ReactNode }) => (
  <I18nProvider initial={initial} strings={MESSAGES} brandName={brand.name}>
    <ActiveLocale />
    {children}
  </I18nProvider>
);
