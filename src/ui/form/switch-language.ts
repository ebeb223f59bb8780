import type { Locale } from "vyx-common/brand";
import { localeDirection, storeLocale } from "../../app/locale";
import { savedOrLate } from "../../app/unsaved";
import { reloadApp } from "../../platform/reload";
import { direction } from "../../platform/window/layout-direction";

/** Starts the application again in this language. */
export async function switchLanguage(locale: Locale): Promise<void> {
  await storeLocale(locale).catch(() => {});
  await savedOrLate();
  // A device that is turned lays the screen out by it at once, with the old texts.
  const rtl = localeDirection(locale) === "rtl";
  if (direction.isRtl() !== rtl) direction.apply(rtl);
  await reloadApp("language").catch(() => {});
}
