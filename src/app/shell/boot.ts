/*
 * Takes the process from its start to the point where the first screen can render. `boot` sets up
 * adapters and ports, waits for a group of reads that run side by side, and only then settles the
 * locale, starts the background services and ties the session to the stores that keep data per
 * viewer. What the first screen can do without is put off until after the first paint. The result
 * is handed to the shell, or is null when a reload takes its place.
 */
import type { Locale } from "vyx-common/brand";
import { screenPlatform } from "vyx-common/i18n";
import type { Ports } from "vyx-common/react";
import { initAdapters, telemetry } from "../../adapters";
import { hasHeldSession, setBffBaseUrl, setClientLocale, setRequestProfile } from "../../api/client";
import { screenLoaders } from "../../features/screens";
import { buildConfig } from "../../platform/build-config";
import { isTV, tvPlatform } from "../../platform/device";
import { sha256Hex } from "../../platform/digest";
import { createLifecycle } from "../../platform/lifecycle";
import { watchConnectivity } from "../../platform/network/connectivity";
import { reloadApp } from "../../platform/reload";
import { createTimers, timers } from "../../platform/timers";
import { prepareVideoPlayer } from "../../platform/video/video-player";
import { initPendingProgress } from "../../player/session/sessions";
import { setHeldOwner } from "../../player/start/held-streams";
import { forgetTrackChoice } from "../../player/tracks/track-prefs";
import { builtInRemoteConfig, endpoints, initRemoteConfig, startRemoteConfig } from "../config/remote-config";
import { createRemoteConfig } from "../config/remote-config-port";
import { initConsent } from "../consent/consent";
import { createArtworkCache } from "../content/artwork-cache";
import { loadContentBundle } from "../content/content-bundle";
import { onFirstContent, startContent } from "../content/content-runtime";
import { afterFirstPaint, loadHeldContent, startContentUpdate } from "../content/content-update";
import { noteReadProfile } from "../content/reads";
import { type AppEnv, appEnv, firebaseConfigured } from "../environment";
import { startMoments } from "../freshness";
import { ensureLayoutDirection } from "../layout-direction";
import { localFirst, noteLocalOwner, startLocalFirst } from "../local-first/local-first";
import { initialLocale, loadStoredLocale, setCurrentLocale } from "../locale";
import { initOnlineReporting, online } from "../online-reporting";
import { followLeftProfiles } from "../session/left-profiles";
import { followProfilePolicies, profilePolicies } from "../session/profile-policies";
import { followSession } from "../session/session-provider";
import { preloadStartupCache } from "../startup-cache";
import { createPorts } from "./ports";
import { runWhenIdle } from "./run-when-idle";

/** Lets the screen go dark before the application restarts in the other direction. */
const DIRECTION_RELOAD_MS = 500;

/**
 * `App` spreads this into `Shell` as its props, so the names have to match `ShellProps`.
 */
export interface Booted {
  locale: Locale;
  ports: Ports;
}

/**
 * The steps run one after another because the later ones read `endpoints()`, which depends on the
 * remote configuration being initialised.
 */
async function startWithRemoteConfig(env: AppEnv, { storage }: Ports): Promise<void> {
  const { guestModeEnabled, nativePlayer, ...overrides } = buildConfig();
  await initRemoteConfig({
    environment: env.name,
    builtIn: builtInRemoteConfig(env, guestModeEnabled, nativePlayer, overrides),
    port: createRemoteConfig(firebaseConfigured("android")),
    storage,
  });
  // An address from the remote configuration wins. With `||` a missing address and an empty one
  // both fall back to the environment's own.
  setBffBaseUrl(endpoints()?.apiBaseUrl || env.bffBaseUrl);
  await startContent({
    storage,
    clock: createTimers(),
    // Looks up the global `fetch` at each call instead of holding the function that was there at
    // the start.
    fetch: (url, init) => fetch(url, init),
    baseUrl: endpoints()?.contentBaseUrl,
    cache: createArtworkCache(),
    sha256: sha256Hex,
    watchConnectivity,
    report: (event, attributes) => telemetry().recordEvent(event, attributes),
  });
}

async function reloadForDirection(): Promise<void> {
  await new Promise<void>((resolve) => void timers.after(DIRECTION_RELOAD_MS, resolve));
  await reloadApp("layout direction");
}

/** Names the viewer to everything that requests or stores their own data. */
function followViewer() {
  followSession(({ me, known, activeProfile }) => {
    // Without an account, the only possible session is a new one, and that names its own profile.
    if (me) setRequestProfile(activeProfile?.id ?? null);
    setHeldOwner(me);
    noteReadProfile(activeProfile);
    // The first call comes at once, while the session is still `NO_SESSION`. A null profile then
    // means "no answer yet", so the local owner is left as it was; once `known` is true, null
    // really means that no profile is active.
    if (known) noteLocalOwner(activeProfile?.id ?? null);
  });
  followProfilePolicies();
  // For "deleted", `remove` runs, and then the policies and track choices go too. For "expired",
  // `forget` runs and the rest is kept.
  void followLeftProfiles((profileIds, departure) => {
    if (departure === "deleted") localFirst().remove(profileIds);
    else localFirst().forget(profileIds);
    // Most come back, needing their subtitles, and with what a child has watched today.
    if (departure === "expired") return;
    profilePolicies.forget(profileIds);
    for (const profileId of profileIds) void forgetTrackChoice(profileId);
  });
}

/**
 * Brings into memory what the first screen needs. Null when the application is about to reload. It fails only on a
 * faulty build: everything that may fail on a device is caught where it is read.
 */
export async function boot(): Promise<Booted | null> {
  // The largest read starts first.
  void loadContentBundle();
  const env = appEnv();
  // Has to come before `createPorts`, which reads the adapters and throws if they aren't
  // initialised.
  initAdapters(env);
  initConsent();
  const ports = createPorts();
  initOnlineReporting();
  const platform = screenPlatform("android", tvPlatform());
  // Run together, so the wait is that of the slowest and not the sum. A failure to load held
  // content is caught here and the start goes on without it; a rejection by one of the others
  // would end the boot.
  await Promise.all([
    startWithRemoteConfig(env, ports),
    loadStoredLocale(),
    preloadStartupCache(),
    hasHeldSession(),
    profilePolicies.restore(),
    loadHeldContent({ platform }).catch(() => undefined),
  ]);
  // Chosen only now, because the stored locale is loaded in the group above. The application and
  // the API client are given the same value.
  const locale = initialLocale();
  setCurrentLocale(locale);
  setClientLocale(locale);

  initPendingProgress();
  startLocalFirst(createLifecycle());
  startMoments(createLifecycle(), online, onFirstContent);
  // Joined before the shell exists, so the followers hear the session's first real state as the
  // provider creates it, ahead of the screens that request data for that viewer.
  followViewer();
  // With null `App` renders nothing and never hides the splash, so no screen shows up in the old
  // direction before the reload.
  if (await ensureLayoutDirection(locale, reloadForDirection)) return null;

  startContentUpdate({ lang: locale, platform });
  afterFirstPaint(() => startRemoteConfig(createLifecycle()));
  // The order of the list is the order of the work, with a pause before each chore. With two
  // screen loaders the video player would come third, at least 3 × 400 = 1200 ms after this
  // begins.
  afterFirstPaint(() => runWhenIdle([...screenLoaders(isTV()), prepareVideoPlayer]));
  return { locale, ports };
}
