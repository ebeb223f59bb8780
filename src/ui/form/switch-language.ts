import type { Locale } from "vyx-common/brand";
import { localeDirection, storeLocale } from "../../app/locale";
import { peekPendingIntent } from "../../app/session/pending-intents";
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
  // What a link was to play may still wait for its viewer, and is forgotten with this run.
  const opensLinkAgain = peekPendingIntent()?.feature === "play";
  await reloadApp("language", { opensLinkAgain, path }).catch(() => {});
}
