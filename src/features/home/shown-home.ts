import type { Locale } from "vyx-common/brand";
import { type ScreenPlatform, screenPlatform } from "vyx-common/i18n";
import type { AudienceScreen, ScreenQuery } from "vyx-common/models/content";
import {
  type ScreenPolicy,
  type ScreenProfile,
  type ShownScreen,
  screenFitsProfile,
  screenQueryFor,
} from "vyx-common/models/home";
import { heldHome, type UpdatedContent } from "../../app/content/held-content";
import { contentScreenNow } from "../../app/content/reads";
import { tvPlatform } from "../../platform/device";
import { timers } from "../../platform/timers";

export const HOME_ROUTE = "Home";

export interface HomeViewer {
  profile: ScreenProfile | null;
  policy: ScreenPolicy | null;
  locale: Locale;
  /** Kids profiles wait for their policy. */
  ready: boolean;
  /** Unknown until the configuration is loaded. */
  contentVersion?: number;
}

const platform = (): ScreenPlatform => screenPlatform("android", tvPlatform());

export const homeQuery = ({ profile, policy, contentVersion }: HomeViewer): ScreenQuery =>
  screenQueryFor(profile, policy, platform(), contentVersion);

export const fitting = (
  shown: ShownScreen | undefined,
  { profile, policy }: Pick<HomeViewer, "profile" | "policy">,
): ShownScreen | undefined =>
  shown && screenFitsProfile(shown.screen, profile, policy, shown.fetchedFor) ? shown : undefined;

/** The home of the held release, when this viewer would get it anyway. */
export function fromRelease(
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
): ShownScreen | undefined {
  if (profile?.kind === "kids" && !policy?.ageBand) return undefined;
  const screen = contentScreenNow("home", screenQueryFor(profile, policy, platform()));
  return screen && { screen, receivedAt: timers.now(), ...(profile && { fetchedFor: profile.id }) };
}

/** The newest home that the device holds for this viewer. */
export function fromHeld(
  stored: unknown,
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
  lang: Locale,
): ShownScreen | undefined {
  const held = heldHome({ stored, profile, policy, lang });
  if (!held) return undefined;
  const { screen, fetchedFor } = held;
  return { screen, receivedAt: timers.now(), ...(fetchedFor !== undefined && { fetchedFor }) };
}

const versionOf = (shown: ShownScreen | undefined) => shown?.screen.contentVersion;

/** Whether a response may take its place at once: never another version under the viewer's eyes, unless they asked. */
export const applyNow = ({
  explicit,
  shown,
  incoming,
}: {
  explicit: boolean;
  shown: ShownScreen | undefined;
  incoming: ShownScreen;
}): boolean => explicit || !shown || versionOf(shown) === versionOf(incoming);

/** The home to show once the viewer has left it. `waiting` and `promoted` fit the viewer. */
export function atTransition(transition: {
  to: string;
  shown: ShownScreen | undefined;
  waiting: ShownScreen | undefined;
  promoted: ShownScreen | undefined;
}): ShownScreen | undefined {
  const { to, shown, waiting, promoted } = transition;
  if (to === HOME_ROUTE) return undefined;
  if (waiting) return waiting;
  const next = versionOf(promoted);
  const current = versionOf(shown);
  return next !== undefined && (current === undefined || next > current) ? promoted : undefined;
}

/** The home that came over the air for a language. */
export const updatedHomeAt = (to: string, updated: UpdatedContent | undefined, lang: Locale) =>
  to === HOME_ROUTE ? undefined : updated?.[lang]?.home;

export const fromUpdate = (home: AudienceScreen | undefined, viewer: HomeViewer): ShownScreen | undefined =>
  home && fitting({ screen: home, receivedAt: timers.now() }, viewer);
