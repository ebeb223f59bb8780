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
} from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import type { StartOrHeldResult } from "../start";
import type { StartPlace, TitlePlaces } from "../start/create-title-places";

/** What the screen plays. */
export type FullPlayerMode =
  /** `chain`: how many episodes in a row have started by themselves. */
  | { kind: "vod"; titleId: string; startSec?: number; chain?: number }
  | { kind: "live"; channelId: string; slotId?: string; startOver?: boolean };

export type FullPlayerState =
  | { status: "loading" }
  | { status: "vod"; d: PlaybackDescriptor; held: boolean; start: StartPlace }
  /** `startSec`: where the viewer begins in the programme, unless that is the live edge. */
  | { status: "live"; d: LiveDescriptor; startSec?: number }
  /** The service didn't respond. */
  | { status: "down" }
  | EndState;

type Answered = Extract<FullPlayerState, { status: "vod" | "live" }>;
type StopReason = Extract<PlaybackEnd, { kind: "stopped" }>["why"];

export interface StreamHostOptions {
  mode: FullPlayerMode;
  places: TitlePlaces;
  startTitle(titleId: string): Promise<StartOrHeldResult>;
  startLive(channelId: string, slotId?: string): Promise<LiveDescriptor>;
  noAnswer(error: unknown): boolean;
  dropHeld(titleId: string, streamUrl: string): void;
  stopLate(sessionId: string): void;
  /** A start is about to be requested. */
  beforeStart(): void;
  /** The service wants another sign-in. */
  onAuthRequired(): void;
}

/** Gets a screen its streams, one after another, for as long as it is open. */
export function createStreamHost(options: StreamHostOptions) {
  const { mode, places, stopLate } = options;
  const changes = createListeners();
  let state: FullPlayerState = { status: "loading" };
  let channel: ChannelPlace = { sec: mode.kind === "live" && mode.startOver ? 0 : undefined };
  let isOnAir = true;
  let attempt = 0;
  let request = 0;
  let isAway = false;
  let isNextDeclined = false;
  /** The service knows the session of what plays. */
  let isConfirmed = false;

  function show(next: FullPlayerState) {
    state = next;
    changes.emit();
  }

  async function ask(): Promise<Answered> {
    if (mode.kind === "vod") {
      const startOf = places.next(mode.titleId);
      const { d, held } = await options.startTitle(mode.titleId);
      return { status: "vod", d, held, start: await startOf(d, held) };
    }
    const d = await options.startLive(mode.channelId, mode.slotId);
    channel = channelPlace(d, channel);
    isOnAir = d.mode !== "catch-up";
    return { status: "live", d, startSec: channel.sec };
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

  async function open() {
    request += 1;
    const own = request;
    isConfirmed = false;
    show({ status: "loading" });
    options.beforeStart();
    try {
      const response = await ask();
      const isWanted = own === request;
      if (isWanted && !isAway) {
        show(response);
        return;
      }
      stopLate(response.d.sessionId);
      if (isWanted) show({ status: "background" });
    } catch (error) {
      if (own === request) refused(error);
    }
  }

  function goOn() {
    attempt += 1;
    void open();
  }

  const isPlaying = () => state.status === "vod" || state.status === "live";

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
    /** The viewer has got this far in a title or a programme, or to the live edge. */
    reached(sec?: number) {
      if (mode.kind === "live") channel = { ...channel, sec };
      else if (sec !== undefined) places.reached(sec);
    },
    beatAccepted() {
      isConfirmed = true;
    },
    stopped(why: StopReason) {
      if (!isPlaying()) return;
      // The session of a kept descriptor may have expired long ago, which doesn't mean that another screen plays.
      if (why === "elsewhere" && state.status === "vod" && state.held && !isConfirmed) goOn();
      else show(afterEnd({ kind: "stopped", why }));
    },
    /** The service won't let the viewer go on. */
    refused(error: unknown) {
      if (isPlaying()) refused(error);
    },
    failed() {
      if (!isPlaying()) return;
      if (state.status === "vod" && mode.kind === "vod") options.dropHeld(mode.titleId, state.d.streamUrl);
      show(afterEnd({ kind: "engine-error" }));
    },
    /** Whether the viewer can see the player. */
    seen(isSeen: boolean) {
      isAway = !isSeen;
      if (isAway && isPlaying()) show({ status: "background" });
      else if (isSeen && state.status === "background") goOn();
    },
    close() {
      request += 1;
    },
  };
}

export type StreamHost = ReturnType<typeof createStreamHost>;
