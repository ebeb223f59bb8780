import {
  type LiveDescriptor,
  type PlaybackDescriptor,
  type PlaybackStart,
  type PlaybackStartContext,
  type PlayItem,
  startPlayback,
} from "vyx-common/models/playback";
import { ApiError, NETWORK_ERROR } from "vyx-common/models/service";
import { contentRuntime } from "../../app/content/content-runtime";
import { isKeptBack, readViewer } from "../../app/content/reads";
import { localFirst } from "../../app/local-first/local-first";
import { currentLocale } from "../../app/locale";
import { availability } from "../../app/online-reporting";
import { serviceTimers } from "../../app/service-timers";
import { profilePolicies } from "../../app/session/profile-policies";
import { sessionNow } from "../../app/session/session-provider";
import { prepareVideoPlayer } from "../../platform/video/video-player";
import { endLate } from "../session/sessions";
import { appLocalAds } from "./playback-ads";
import { serviceStarts } from "./service-starts";

const releaseStarts = new WeakSet<object>();

/** Whether this descriptor was built from the held release, and so has no session at the service. */
export const fromRelease = (start: object): boolean => releaseStarts.has(start);

const contextOf = (item: PlayItem, signedIn: boolean): PlaybackStartContext => ({
  item,
  api: serviceStarts,
  endLate,
  timers: serviceTimers,
  // Only the service knows the streams of single programmes.
  release: item.kind === "live" && item.slotId ? null : (contentRuntime()?.store.active() ?? null),
  session: signedIn ? { signedIn } : null,
  availability,
  locale: currentLocale() === "ar" ? "ar" : "en",
  viewer: readViewer(),
  kidsStop: profilePolicies.stopNow,
  resumeSec: (id) => localFirst().progress(id)?.positionSec,
  localAds: appLocalAds(),
});

async function start(item: PlayItem, signedIn: boolean): Promise<PlaybackStart> {
  prepareVideoPlayer();
  const result = await startPlayback(contextOf(item, signedIn));
  if (!result.ok) throw result.path === "unavailable" ? new ApiError(0, NETWORK_ERROR) : result.err;
  if (result.path === "held") {
    releaseStarts.add(result.start.kind === "title" ? result.start.descriptor : result.start.live);
  }
  return result.start;
}

/** Starts a title or an episode. Errors of the service are rethrown unchanged. */
export async function startTitle(titleId: string, signedIn: boolean): Promise<PlaybackDescriptor> {
  // Where the viewer got on this device may decide on the start.
  await localFirst().loaded();
  // The service keeps to the newest rules of its children, but may give more to a profile of a newer kind.
  const isOfNewerKind = sessionNow().activeProfile?.isOfNewerKind === true;
  if (isOfNewerKind && isKeptBack(titleId)) throw new ApiError(404, "NOT_FOUND");
  const started = await start({ kind: "title", titleId }, signedIn);
  if (started.kind !== "title") throw new ApiError(0, NETWORK_ERROR);
  return started.descriptor;
}

export async function startLive(
  channelId: string,
  slotId: string | undefined,
  signedIn: boolean,
): Promise<LiveDescriptor> {
  const started = await start({ kind: "live", channelId, ...(slotId && { slotId }) }, signedIn);
  if (started.kind !== "live") throw new ApiError(0, NETWORK_ERROR);
  return started.live;
}
