import { useEffect, useMemo, useState, useSyncExternalStore } from "react";
import {
  type HomeBlock,
  readyToFetch,
  type ShownScreen,
  screenEndsAt,
  screenNow,
} from "vyx-common/models/home";
import { onProgressSaved } from "vyx-common/models/playback";
import type { Profile } from "vyx-common/models/service";
import { useConnection } from "vyx-common/react";
import { useConfigLoaded, useContentVersion, useToggles } from "../../app/config/config-provider";
import { heldUpdate } from "../../app/content/held-content";
import { contentVersionNow, getPersonalRow, getScreen, isKeptBack } from "../../app/content/reads";
import { useReading } from "../../app/freshness";
import { useI18n } from "../../app/locale-provider";
import { profilePolicies } from "../../app/session/profile-policies";
import { useActiveProfile } from "../../app/session/session-provider";
import { type ProfilePolicyState, useProfilePolicy } from "../../app/session/use-profile-policy";
import { markReady } from "../../app/startup";
import { appCache, peekStartupCache } from "../../app/startup-cache";
import { onScreenTransition } from "../../nav/screen-transition";
import { timers } from "../../platform/timers";
import { buildHome, hideFailedRows } from "./app-blocks";
import { createHomeStore, type HomeStore } from "./home-store";
import {
  fitting,
  fromHeld,
  fromRelease,
  fromUpdate,
  HOME_ROUTE,
  type HomeViewer,
  updatedHomeAt,
} from "./shown-home";
import { useUnchanged } from "./use-unchanged";

export interface HomeData extends Pick<HomeStore, "setGenre" | "fetchScreen" | "fetchRow"> {
  profile: Profile | null;
  kids: boolean;
  policyState: ProfilePolicyState;
  policy: ProfilePolicyState["policy"];
  shown: ShownScreen | undefined;
  blocks: readonly HomeBlock[];
  genre: string | null;
  error: boolean;
  refreshing: boolean;
  onRefresh(): Promise<void>;
}

function createAppHome(viewer: HomeViewer): HomeStore {
  const { profile, policy, locale } = viewer;
  const atHand =
    fromRelease(profile, policy) ?? fromHeld(peekStartupCache("homeScreen"), profile, policy, locale);
  const sources = {
    reads: { getScreen, getPersonalRow },
    cache: appCache,
    clock: timers,
    held: (stored: unknown, now: HomeViewer) => fromHeld(stored, now.profile, now.policy, now.locale),
    promoted(to: string, now: HomeViewer, shown: ShownScreen | undefined) {
      const version = contentVersionNow() ?? Number.POSITIVE_INFINITY;
      if (to === HOME_ROUTE || version <= (shown?.screen.contentVersion ?? -1)) return undefined;
      return (
        fromRelease(now.profile, now.policy) ?? fromUpdate(updatedHomeAt(to, heldUpdate(), now.locale), now)
      );
    },
    onOtherRules: profilePolicies.reload,
  };
  return createHomeStore(sources, viewer, atHand);
}

/** Keeps the home up to date while it is mounted. */
function useAppHome(viewer: HomeViewer): HomeStore {
  const [home] = useState(() => createAppHome(viewer));
  useEffect(() => {
    const ends = [
      home.start(),
      onScreenTransition(({ to }) => home.transition(to)),
      onProgressSaved(home.rereadRows),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [home]);
  useEffect(() => home.follow(viewer), [home, viewer]);
  return home;
}

/** What both homes show, and how the viewer changes it. */
export function useHomeData(): HomeData {
  const profile = useActiveProfile();
  const { locale, t } = useI18n();
  const kids = profile?.kind === "kids";
  const policyState = useProfilePolicy(kids ? profile.id : null);
  const { policy, loading } = policyState;
  const version = useContentVersion();
  const contentVersion = useConfigLoaded() ? version : undefined;
  const isOnline = useConnection() === "online";
  // A child's home begins with the rules that the device knows. Without the service no others come.
  const ready = readyToFetch(profile, loading && isOnline && !policy);
  const viewer = useMemo(
    () => ({ profile, policy, locale, ready, contentVersion }),
    [profile, policy, locale, ready, contentVersion],
  );
  const home = useAppHome(viewer);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another viewer's home begins anew.
  useEffect(() => {
    if (!isOnline) home.outage();
  }, [home, isOnline, viewer]);
  const { current, rows, genre, error, refreshing } = useSyncExternalStore(home.subscribe, home.state);
  const endsAt = useMemo(() => current && screenEndsAt(current), [current]);
  useReading(home.reread, { endsAt, whileCovered: true });

  const shown = useMemo(() => fitting(current, { profile, policy }), [current, profile, policy]);
  useEffect(() => {
    if (shown) markReady("screen");
  }, [shown]);

  const { shorts: shortsOn } = useToggles();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the policy decides what is kept back.
  const built = useMemo(() => {
    if (!shown) return [];
    return buildHome({
      screen: shown.screen,
      rows: isOnline ? rows : hideFailedRows(rows),
      genre,
      locale,
      t,
      shortsOn,
      nowMs: screenNow(shown, timers.now()),
      isKeptBack,
    });
  }, [shown, rows, policy, isOnline, genre, locale, t, shortsOn]);

  const blocks = useUnchanged(built);

  const { setGenre, fetchScreen, fetchRow, refresh: onRefresh } = home;
  return {
    profile,
    kids,
    policyState,
    policy,
    shown,
    blocks,
    genre,
    error,
    refreshing,
    setGenre,
    fetchScreen,
    fetchRow,
    onRefresh,
  };
}
