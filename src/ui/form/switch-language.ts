import type { Locale } from "vyx-common/brand";
import { localeDirection, storeLocale } from "../../app/locale";
import { direction } from "../../platform/layout-direction";
import { reloadApp } from "../../platform/reload";

/** Starts the application again in this language. */
export async function switchLanguage(locale: Locale): Promise<void> {
  await storeLocale(locale).catch(() => {});
  const rtl = localeDirection(locale) === "rtl";
  if (direction.isRtl() !== rtl) direction.apply(rtl);
  await reloadApp("language").catch(() => {});
}
