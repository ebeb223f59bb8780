import type { Locale } from "vyx-common/brand";
import { localeDirection, storeLocale } from "../../app/locale";
import { pendingPlayPath } from "../../app/session/pending-intents";
import { savedOrLate } from "../../app/unsaved";
import { reloadApp } from "../../platform/reload";
import { direction } from "../../platform/window/layout-direction";

/** Starts the application again in this language, at `path` if one is given. */
export async function switchLanguage(locale: Locale, path?: string): Promise<void> {
  await storeLocale(locale).catch(() => {});
  await savedOrLate();
  // A device that is turned lays the screen out by it at once, with the old texts.
  const rtl = localeDirection(locale) === "rtl";
  if (direction.isRtl() !== rtl) direction.apply(rtl);
  // What the viewer wants to play once they have signed in would be forgotten with this run.
  await reloadApp("language", pendingPlayPath() ?? path).catch(() => {});
}
