import { useCallback, useEffect, useEffectEvent, useMemo, useState, useSyncExternalStore } from "react";
import type { Profile } from "vyx-common/models/service";
import { apiClient } from "../../../api/client";
import { useContentVersion, useToggles } from "../../../app/config/config-provider";
import { accountAppSettingsEnabled, accountNotificationsEnabled } from "../../../app/config/remote-config";
import { useReading } from "../../../app/freshness";
import { localFirst } from "../../../app/local-first/local-first";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { useProfilePolicy } from "../../../app/session/use-profile-policy";
import { useOpenProfile } from "../../profiles";
import { createAccountStore, type ProfilePatch } from "../account-store";
import { sectionsFor } from "../sections";

/** What the phone's account page shows and does for the active profile. */
export function useAccountPage() {
  const { activeProfile: profile, profiles, me, refresh, signOut } = useSessionState();
  const { locale } = useI18n();
  const navigation = useGateNavigation();
  const openProfile = useOpenProfile(navigation);
  const { reminders } = useToggles();
  const contentVersion = useContentVersion();
  const { available, beforeAction } = useAvailability("account");
  const [store] = useState(() => createAccountStore({ api: apiClient, refresh }));
  const state = useSyncExternalStore(store.subscribe, store.state);

  const kids = profile?.kind === "kids";
  const policy = useProfilePolicy(kids ? profile.id : null);
  const notifications = accountNotificationsEnabled();
  const appSettings = accountAppSettingsEnabled();
  const sections = useMemo(
    () => new Set(sectionsFor(profile, { notifications, appSettings })),
    [profile, notifications, appSettings],
  );

  function load(signal?: AbortSignal) {
    store.load({ account: !kids && beforeAction().state === "available", reminders }, signal);
    // The rail shows the device's own marks, and another device may have removed some.
    void localFirst().refresh();
  }

  const read = useEffectEvent(load);
  // A listed reminder is over once its programme begins.
  const listed = available && sections.has("notifications") ? state.reminders.data : null;
  useReading(
    // biome-ignore lint/correctness/useExhaustiveDependencies: the page loads again when one of these changes.
    useCallback(() => {
      const reading = new AbortController();
      read(reading.signal);
      return () => reading.abort();
    }, [kids, locale, reminders, contentVersion]),
    { endsAt: Math.min(...(listed ?? []).map(({ start }) => Date.parse(start))) },
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new record of the profile.
  useEffect(() => store.profileRead(), [store, profile]);

  return {
    ...state,
    profile,
    profiles,
    plan: me?.plan,
    kids,
    policy,
    sections,
    available,
    navigate: navigation.navigate,
    signOut: () => void signOut(),
    reload: () => load(),
    changePreferences: store.changePreferences,
    signOutDevice: store.signOutDevice,
    dropReminder: store.dropReminder,
    changeProfile(patch: ProfilePatch) {
      if (profile) void store.changeProfile(profile.id, patch);
    },
    pick: (chosen: Profile) => store.act(`profile-${chosen.id}`, () => openProfile(chosen)),
  };
}

export type AccountPage = ReturnType<typeof useAccountPage>;

/** Props of every group on the page. */
export interface GroupProps {
  page: AccountPage;
}
