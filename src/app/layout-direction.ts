import type { Locale } from "vyx-common/brand";
import * as i18n from "vyx-common/i18n";
import * as tv from "vyx-common/tv";
import { createStorage } from "../platform/storage/storage";
import { direction } from "../platform/window/layout-direction";

export { localeDirection as readingDirection } from "vyx-common/i18n";
export { inlineStep, isRtl, mirrorAction, moveAlong, nativeScrollX, onScreenOrder } from "vyx-common/tv";
export { direction };

export const ensureLayoutDirection = (locale: Locale, reload: () => Promise<void>): Promise<boolean> =>
  i18n.ensureLayoutDirection(locale, direction, createStorage(), reload);

/** How views are laid out now. A language's own direction, `readingDirection`, may wait for the next start. */
export const layoutDirection = (): i18n.Direction => (direction.isRtl() ? "rtl" : "ltr");

export const scrollOrigin = (platform = "android"): tv.ScrollOrigin => tv.scrollOrigin(platform);
