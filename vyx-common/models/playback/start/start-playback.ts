import type { AvailabilityModel, FeatureState } from "../../availability";
import { type ContentLanguage, type ContentRelease, servedOrHeld, type Viewer } from "../../content";
import type { Timers, Unsubscribe } from "../../ports";
import { ApiError, noAnswer } from "../../service";
import type { AdPlan, LiveDescriptor, PlaybackDescriptor, ServerAdBreak } from "../playback-descriptor";
import type { KidsStopCode } from "../session-rules";
import { heldStart, type PlaybackStart, releaseItem } from "./held-start";
import { type AdConsent, decideAdsLocally, type LocalAdsInput } from "./local-ads";
import type { PlayItem } from "./play-item";

export const PLAYBACK_CAPABILITY = "playbackStart";
export const AD_DECISION_MS = 500;
export const API_PROBE_MS = 500;

type Unavailable = Extract<FeatureState, { state: "unavailable" }>;

export interface LocalAds extends Pick<LocalAdsInput, "values" | "platform" | "engine"> {
  adConsent: AdConsent;
  audience: string;
  /** This build has no service to use. */
  noApi?: boolean;
}

export interface PlaybackStartContext {
  item: PlayItem;
  api: {
    startPlayback(titleId: string): Promise<PlaybackDescriptor>;
    startLivePlayback(channelId: string, slotId?: string): Promise<LiveDescriptor>;
  };
  /** Ends the session of a start that nobody waits for any more. Its id is empty when none arrives. */
  endLate?(sessionId: Promise<string>): void;
  timers: Pick<Timers, "after"> & Partial<Pick<Timers, "now">>;
  release?: ContentRelease | null;
  /** Null for a guest. */
  session?: { signedIn: boolean } | null;
  availability?: Pick<AvailabilityModel, "connection" | "capability" | "featureState"> &
    Partial<Pick<AvailabilityModel, "beforeAction" | "subscribe">>;
  locale?: ContentLanguage;
  /** Whose rules decide what the release may play. */
  viewer?: Viewer;
  /** Why the viewer, who is a child, may not watch now. */
  kidsStop?(): KidsStopCode | null;
  resumeSec?(id: string): number | undefined;
  localAds?: LocalAds;
  decideAds?(item: PlayItem): Promise<readonly ServerAdBreak[]>;
}

export type PlaybackStartResult =
  | { ok: true; path: "held" | "signed"; start: PlaybackStart }
  | { ok: false; path: "unavailable"; state: Unavailable }
  /** Refused by the service, or by the viewer's rules on the device. */
  | { ok: false; path: "signed" | "held"; err: unknown };

export const apiCanStart = ({ availability }: Pick<PlaybackStartContext, "availability">): boolean =>
  !availability ||
  (availability.connection() === "online" && availability.capability(PLAYBACK_CAPABILITY) !== "down");

export function unavailableState({ availability }: Pick<PlaybackStartContext, "availability">): Unavailable {
  const state = availability?.featureState(PLAYBACK_CAPABILITY);
  if (state?.state === "unavailable") return state;
  return { state: "unavailable", reason: "service-unavailable", messageKey: "unavailable.playbackStart" };
}

const heldStartOf = (item: PlayItem, context: PlaybackStartContext) =>
  heldStart(item, context.release, { ...context, now: context.timers.now?.() });

/** Guests watch out of the release what it has; everybody else does so only while the service can't start playback. */
export function choosePlaybackPath(
  item: PlayItem,
  context: PlaybackStartContext,
): "held" | "signed" | "unavailable" {
  const isHeld = heldStartOf(item, context) !== undefined;
  if (isHeld && !context.session?.signedIn) return "held";
  if (apiCanStart(context)) return "signed";
  return isHeld ? "held" : "unavailable";
}

/** Settles with `request`, or with `late` when it fails or takes too long. */
function within<T>(
  timers: Pick<Timers, "after">,
  ms: number,
  late: T,
  request: (settle: (value: T) => void) => void,
): Promise<T> {
  return new Promise((resolve) => {
    const cancel = timers.after(ms, () => resolve(late));
    const settle = (value: T) => {
      cancel();
      resolve(value);
    };
    try {
      request(settle);
    } catch {
      settle(late);
    }
  });
}

/** Checks whether the service could have started this playback. */
export async function apiDownBeforeStart({ availability, timers }: PlaybackStartContext): Promise<boolean> {
  const beforeAction = availability?.beforeAction;
  if (!beforeAction || availability.capability(PLAYBACK_CAPABILITY) === "up") return false;
  return within(timers, API_PROBE_MS, true, (settle) => {
    beforeAction(PLAYBACK_CAPABILITY, ({ state }) => settle(state !== "available"));
  });
}

export async function adsInTime(
  item: PlayItem,
  { decideAds, timers }: Pick<PlaybackStartContext, "decideAds" | "timers">,
): Promise<readonly ServerAdBreak[]> {
  if (!decideAds) return [];
  return within<readonly ServerAdBreak[]>(timers, AD_DECISION_MS, [], (settle) => {
    decideAds(item).then(
      (breaks) => settle(Array.isArray(breaks) ? breaks : []),
      () => settle([]),
    );
  });
}

export function localDecision(titleId: string, context: PlaybackStartContext): AdPlan | undefined {
  const { localAds, release, session } = context;
  if (!localAds || !release) return undefined;
  const { adConsent, audience } = localAds;
  const viewer = { signedIn: session?.signedIn === true, adConsent, audience };
  return decideAdsLocally({ ...localAds, item: releaseItem(release, titleId), viewer });
}

async function heldAds(
  item: PlayItem,
  start: PlaybackStart,
  context: PlaybackStartContext,
  isServiceDown: boolean,
): Promise<AdPlan | undefined> {
  if (start.kind !== "title") return undefined;
  const decision = item.kind === "title" ? localDecision(item.titleId, context) : undefined;
  const isAlone = isServiceDown || context.localAds?.noApi === true;
  if (decision && (isAlone || (decision.mode === "csai" && (await apiDownBeforeStart(context)))))
    return decision;
  const breaks = await adsInTime(item, context);
  return breaks.length > 0 ? { mode: "ssai", breaks, personalised: false } : undefined;
}

export async function playHeld(
  item: PlayItem,
  context: PlaybackStartContext,
  isServiceDown: boolean,
): Promise<PlaybackStartResult> {
  const start = heldStartOf(item, context);
  if (!start) return { ok: false, path: "unavailable", state: unavailableState(context) };
  const kidsStop = context.kidsStop?.();
  if (kidsStop) return { ok: false, path: "held", err: new ApiError(403, kidsStop) };
  const ads = await heldAds(item, start, context, isServiceDown);
  const withAds: PlaybackStart =
    ads && start.kind === "title" ? { kind: "title", descriptor: { ...start.descriptor, ads } } : start;
  return { ok: true, path: "held", start: withAds };
}

type ServiceAnswer = { path: "signed" } & ({ ok: true; start: PlaybackStart } | { ok: false; err: unknown });

/** Starts an item at the service, whatever else could play it. */
export async function askService(item: PlayItem, api: PlaybackStartContext["api"]): Promise<ServiceAnswer> {
  try {
    const start: PlaybackStart =
      item.kind === "title"
        ? { kind: "title", descriptor: await api.startPlayback(item.titleId) }
        : { kind: "live", live: await api.startLivePlayback(item.channelId, item.slotId) };
    return { ok: true, path: "signed", start };
  } catch (err) {
    return { ok: false, path: "signed", err };
  }
}

function sessionOf(response: ServiceAnswer): string {
  if (!response.ok) return "";
  const { start } = response;
  return (start.kind === "title" ? start.descriptor : start.live).sessionId;
}

/** Starts an item at the service, or out of the release once the service is known not to start any. */
async function askWhileUp(item: PlayItem, context: PlaybackStartContext): Promise<PlaybackStartResult> {
  const asked = askService(item, context.api);

  async function playAlone() {
    const result = await playHeld(item, context, true);
    return result.path === "unavailable" ? undefined : result;
  }
  const onOutage = (listener: () => void): Unsubscribe =>
    context.availability?.subscribe?.(() => {
      if (!apiCanStart(context)) listener();
    }) ?? (() => {});

  const result = await servedOrHeld<PlaybackStartResult>(asked, playAlone, onOutage);
  if (result.path === "held") context.endLate?.(asked.then(sessionOf));
  return result;
}

/** Starts an item at the service or out of the held release. Failures of the service are part of the result. */
export async function startPlayback(context: PlaybackStartContext): Promise<PlaybackStartResult> {
  const { item } = context;
  const path = choosePlaybackPath(item, context);
  if (path === "held") return playHeld(item, context, !apiCanStart(context));
  if (path === "unavailable") return { ok: false, path, state: unavailableState(context) };
  const result = await askWhileUp(item, context);
  const isUnanswered = !result.ok && result.path === "signed" && noAnswer(result.err);
  return isUnanswered ? playHeld(item, context, true) : result;
}
