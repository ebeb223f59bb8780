import { GUEST } from "vyx-common/models/local-first";
import {
  afterEnd,
  type ChannelPlace,
  channelPlace,
  type EndState,
  type LiveDescriptor,
  type PlaybackDescriptor,
  type PlaybackEnd,
  type PlayItem,
  playedItem,
  playFailure,
  refusalOf,
} from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import type { StartOrHeldResult } from "../start";
import type { StartPlace, TitlePlaces } from "../start/create-title-places";
import { createStreamRenewals, type StreamRenewalsOptions } from "./stream-renewals";

/** What the screen plays. */
export type FullPlayerMode =
  /**
   * `isDue`: it was offered as what to go on with. `chain`: how many episodes in a row have started by themselves.
   */
  | { kind: "vod"; titleId: string; startSec?: number; isDue?: boolean; chain?: number }
  | { kind: "live"; channelId: string; slotId?: string; startOver?: boolean };

export type FullPlayerState =
  | { status: "loading" }
  | { status: "vod"; d: PlaybackDescriptor; held: boolean; start: StartPlace }
  /** `startSec`: where the viewer begins in the programme, unless that is the live edge. */
  | { status: "live"; d: LiveDescriptor; startSec?: number }
  /** The service didn't respond. */
  | { status: "down" }
  /** There is nothing more to play for this viewer: the player closes. `dueIn`: a series that has another episode. */
  | { status: "over"; dueIn?: string }
  | EndState;

type Answered = Extract<FullPlayerState, { status: "vod" | "live" }>;
type StopReason = Extract<PlaybackEnd, { kind: "stopped" }>["why"];

/** The service says within this time after a pause whether another device has gone on meanwhile. */
const TOLD_WITHIN_MS = 10_000;

export interface StreamHostOptions extends StreamRenewalsOptions {
  mode: FullPlayerMode;
  places: TitlePlaces;
  startTitle(titleId: string): Promise<StartOrHeldResult>;
  startLive(channelId: string, slotId?: string): Promise<LiveDescriptor>;
  noAnswer(error: unknown): boolean;
  dropHeld(titleId: string, streamUrl: string): void;
  /** Never fails. */
  endSession(sessionId: string): Promise<void>;
  /** A start is about to be requested. */
  beforeStart(): void;
  /** The service wants another sign-in. */
  onAuthRequired(): void;
}

/** Gets a screen its streams, one after another, for as long as it is open. */
export function createStreamHost(options: StreamHostOptions) {
  const { mode, places, endSession } = options;
  const changes = createListeners();
  const renewals = createStreamRenewals(options);
  let state: FullPlayerState = { status: "loading" };
  let channel: ChannelPlace = { sec: mode.kind === "live" && mode.startOver ? 0 : undefined };
  let isOnAir = true;
  let attempt = 0;
  let requests = 0;
  let isAway = false;
  let hasLeft = false;
  let profileId: string | undefined;
  let isNextDeclined = false;
  /** The service knows the session of what plays. */
  let isConfirmed = false;
  let isPaused = false;
  let isResting = false;
  /** Playback has gone on after a pause, and the service has yet to respond to that. */
  let resumed: { at: number; forget(): void } | undefined;

  function show(next: FullPlayerState) {
    if (hasLeft) return;
    state = next;
    isPaused = false;
    isResting = false;
    resumed = undefined;
    changes.emit();
  }

  function finish(dueIn?: string) {
    requests += 1;
    show({ status: "over", dueIn });
  }

  /** Resolves once there is something to play. A session that was given up ends before another one starts. */
  async function ask(lastEnded?: Promise<void>): Promise<Answered> {
    if (mode.kind === "vod") {
      const startOf = places.next(mode.titleId, finish);
      await lastEnded;
      const { d, held } = await options.startTitle(mode.titleId);
      return { status: "vod", d, held, start: await startOf(d, held) };
    }
    await lastEnded;
    const d = await options.startLive(mode.channelId, mode.slotId);
    channel = channelPlace(d, channel);
    isOnAir = d.mode !== "catch-up";
    return { status: "live", d, startSec: channel.sec };
  }

  /** Only the newest request's response counts. A session that nobody waits for any more ends at once. */
  async function request(onError: (error: unknown) => void, lastEnded?: Promise<void>) {
    requests += 1;
    const own = requests;
    const isWanted = () => own === requests && !hasLeft;
    isConfirmed = false;
    show({ status: "loading" });
    try {
      const response = await ask(lastEnded);
      if (isWanted() && !isAway) {
        show(response);
        return;
      }
      void endSession(response.d.sessionId);
      if (isWanted()) show({ status: "background" });
    } catch (error) {
      if (isWanted()) onError(error);
    }
  }

  function refused(error: unknown) {
    if (options.noAnswer(error)) {
      show({ status: "down" });
      return;
    }
    const failure = playFailure(error);
    if (failure.kind === "auth") options.onAuthRequired();
    else if (failure.kind === "kids") show({ status: "kids", code: failure.code });
    else show({ status: "failed", failure });
  }

  const streamFailed = () => show(afterEnd({ kind: "engine-error" }));

  function open(): Promise<void> {
    renewals.waits();
    options.beforeStart();
    return request(refused);
  }

  function goOn() {
    if (isAway) {
      show({ status: "background" });
      return;
    }
    attempt += 1;
    void open();
  }

  /** Replaces a stream that broke. */
  function renew(sessionId: string) {
    attempt += 1;
    const onError = (error: unknown) =>
      refusalOf(error).kind === "refused" ? refused(error) : streamFailed();
    void request(onError, endSession(sessionId));
  }

  /** What the viewer has paused stays on the screen, and starts again with Play: nothing else may do that for them. */
  function restIfPaused(): boolean {
    if (isPaused && !isResting) {
      isResting = true;
      changes.emit();
    }
    return isPaused;
  }

  const playing = (): Answered | undefined =>
    !hasLeft && (state.status === "vod" || state.status === "live") ? state : undefined;

  function dropStream() {
    if (state.status === "vod" && mode.kind === "vod") options.dropHeld(mode.titleId, state.d.streamUrl);
  }

  return {
    /** What a session has to be for. A series may have another episode due by now than the one that plays. */
    item(): PlayItem {
      if (mode.kind === "live") return { kind: "live", channelId: mode.channelId, slotId: mode.slotId };
      return { kind: "title", titleId: state.status === "vod" ? playedItem(state.d).itemId : mode.titleId };
    },
    state: () => state,
    subscribe: changes.add,
    /** How often playback has been started again. */
    attempt: () => attempt,
    open,
    /** The viewer tries again. On a channel they want what is on air now. */
    restart() {
      if (isOnAir) channel = {};
      goOn();
    },
    /** Whether the viewer has turned down the next episode. */
    isNextDeclined: () => isNextDeclined,
    declineNext(isDeclined: boolean) {
      isNextDeclined = isDeclined;
    },
    /** The viewer has got this far in a title or in the programme that began then, or to the live edge. */
    reached(sec?: number, onAirSince?: string) {
      if (!playing()) return;
      renewals.played();
      if (mode.kind === "live") channel = { sec, onAirSince: onAirSince ?? channel.onAirSince };
      else if (sec !== undefined) places.reached(sec);
    },
    beatAccepted() {
      isConfirmed = true;
      resumed = undefined;
    },
    stopped(why: StopReason) {
      const last = playing();
      if (!last || (why === "background" && restIfPaused())) return;
      if (why === "elsewhere" && resumed && options.now() - resumed.at < TOLD_WITHIN_MS) {
        resumed.forget();
        goOn();
        return;
      }
      // The session of a kept descriptor may have expired long ago, which doesn't mean that another screen plays.
      const isExpired = why === "elsewhere" && last.status === "vod" && last.held && !isConfirmed;
      if (!isExpired) show(afterEnd({ kind: "stopped", why }));
      else if (!restIfPaused()) goOn();
    },
    /** The service responds to the start of what plays without it: its stream goes on, with what the device lacked. */
    told(start: PlaybackDescriptor | LiveDescriptor) {
      const last = playing();
      if (!last || last.d.sessionId) return;
      if (last.status === "vod" && "streamUrl" in start) state = { ...last, d: { ...start, ...last.d } };
      if (last.status === "live" && "hlsUrl" in start) {
        const { startOverAllowed, liveEdgeOffsetSec, onNow } = start;
        state = { ...last, d: { ...start, ...last.d, startOverAllowed, liveEdgeOffsetSec, onNow } };
      }
      changes.emit();
    },
    /** The service won't let the viewer go on. */
    refused(error: unknown) {
      if (playing()) refused(error);
    },
    /** The stream broke. Another takes its place where that is allowed. */
    broke() {
      const broken = playing();
      if (!broken) return;
      dropStream();
      if (restIfPaused()) return;
      if (renewals.renews()) renew(broken.d.sessionId);
      else streamFailed();
    },
    /** The stream can't be played. */
    failed() {
      if (!playing()) return;
      dropStream();
      streamFailed();
    },
    /** The viewer has paused, or goes on. True when the service is to be asked whether another device plays since. */
    paused(isNowPaused: boolean): boolean {
      if (isResting && !isNowPaused) {
        goOn();
        return false;
      }
      const isResumed = isPaused && !isNowPaused;
      if (isResumed) resumed = { at: options.now(), forget: places.mark() };
      isPaused = isNowPaused;
      return isResumed;
    },
    /** What is paused has no session any more. */
    isResting: () => isResting,
    /** Playback is to go on after a pause in which the viewer may have watched on elsewhere. */
    resumed() {
      if (playing()) goOn();
    },
    /** Whose profile is active. Signing in or out changes nothing, but nobody watches on in another's player. */
    watchedBy(activeId: string | undefined) {
      if (profileId && activeId && activeId !== profileId) finish();
      else profileId = activeId ?? profileId;
    },
    /** Whether a place in this player belongs in an owner's store: a guest's, or that of whoever began to watch. */
    storesFor: (owner: string) => owner === GUEST || owner === profileId,
    /** Whether the viewer can see the player. */
    seen(isSeen: boolean) {
      isAway = !isSeen;
      if (isAway && playing() && !restIfPaused()) show({ status: "background" });
      else if (isSeen && state.status === "background") goOn();
    },
    /** Leaves the player, once. What it shows stays until it has gone. */
    leave(go: () => void) {
      if (hasLeft) return;
      hasLeft = true;
      go();
    },
    close() {
      requests += 1;
    },
  };
}

export type StreamHost = ReturnType<typeof createStreamHost>;
