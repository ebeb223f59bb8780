import { createContext, type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { brandProfile, brandStrings, type Locale } from "../brand";
import {
  type Direction,
  initialLocale,
  loadStoredLocale,
  localeDirection,
  storeLocale,
  type TextTables,
  type Translate,
  translate,
} from "../i18n";
import { useOptionalApi } from "./api-provider";
import { usePorts } from "./ports-provider";
import { useRequired } from "./use-required";

export interface I18nState {
  locale: Locale;
  dir: Direction;
  t: Translate;
  /** Done when the choice is stored. */
  setLocale(locale: Locale): Promise<void>;
  /** Whether the first locale is settled. */
  ready: boolean;
}

interface I18nProviderProps {
  /** The language to start in. Without it the device's is shown until the stored one is read. */
  initial?: Locale;
  strings?: TextTables;
  brandName?: Readonly<Record<Locale, string>>;
  children?: ReactNode;
}

const I18nContext = createContext<I18nState | null>(null);

export function I18nProvider({
  initial,
  strings = brandStrings(),
  brandName = brandProfile().name,
  children,
}: I18nProviderProps) {
  const { storage, startup, direction, deviceLanguages } = usePorts();
  const client = useOptionalApi();
  const [locale, show] = useState<Locale>(() => initial ?? initialLocale(null, deviceLanguages?.()));
  const [ready, setReady] = useState(initial !== undefined);
  const chosen = useRef(false);

  // While drawing, not in an effect: children send requests in effects of their own, which run before this one's.
  useMemo(() => client?.setLocale(locale), [client, locale]);

  useEffect(() => {
    if (initial !== undefined) {
      startup.markReady("locale");
      return;
    }
    let mounted = true;
    void loadStoredLocale(storage).then((stored) => {
      if (!mounted) return;
      if (stored && !chosen.current) show(stored);
      setReady(true);
      startup.markReady("locale");
    });
    return () => {
      mounted = false;
    };
  }, [initial, storage, startup]);

  useEffect(() => {
    const rtl = localeDirection(locale) === "rtl";
    if (direction.isRtl() !== rtl) direction.apply(rtl);
  }, [locale, direction]);

  const setLocale = useCallback(
    (next: Locale) => {
      chosen.current = true;
      show(next);
      return storeLocale(storage, next);
    },
    [storage],
  );

  const state = useMemo<I18nState>(
    () => ({
      locale,
      dir: localeDirection(locale),
      t: (key, params) => translate(strings, locale, key, { brand: brandName[locale], ...params }),
      setLocale,
      ready,
    }),
    [locale, strings, brandName, setLocale, ready],
  );
  return <I18nContext value={state}>{children}</I18nContext>;
}

export const useI18n = () => useRequired(I18nContext, "useI18n outside I18nProvider");
export const useT = () => useI18n().t;
