import {
  type AudioTrack,
  createVideoPlayer as createPlatformPlayer,
  type VideoPlayer as PlatformPlayer,
  type SubtitleTrack,
  type TimeUpdateEventPayload,
} from "expo-video";
import { steadyTimers } from "../timers";
import { createLiveTimeline, type WindowPosition } from "./live-timeline";
import { createPositionGuard } from "./position-guard";
import type { VideoPlayer, VideoPlayerEvents, VideoSource } from "./video-player-port";

/** Rejects when the stream fails before anything is known of it, or when another one takes its place. */
function sourceLoaded(player: PlatformPlayer, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const subscriptions = [
      player.addListener("sourceLoad", () => settle(resolve)),
      player.addListener("statusChange", ({ status, error }) => {
        if (status === "error")
          settle(() => reject(new Error(error?.message ?? "The stream can't be played.")));
      }),
    ];
    const stop = () => settle(() => reject(new Error("Another stream was opened.")));
    signal.addEventListener("abort", stop);

    function settle(tell: () => void) {
      for (const subscription of subscriptions) subscription.remove();
      signal.removeEventListener("abort", stop);
      tell();
    }
  });
}

/** Android's label is only the name of the track's language. */
const named = <Track extends AudioTrack | SubtitleTrack>(tracks: readonly Track[]): Track[] =>
  tracks.map((track) => ({ ...track, label: track.name || track.label }));

/**
 * A small television gives the application 128 MB for everything. With the segment that exceeds it, a film's buffer holds
 * 22 MB at 5 Mbit/s and 36 MB at 8. Below 25 s, Android lowers the quality at once when the line slows down.
 */
const BUFFER_SEC = 30;

/**
 * The most that ads load ahead, whose player is beside the film's. A film may load more, but after a seek its player keeps
 * no more than this for reuse, which is what it needs at 5 Mbit/s.
 */
const BUFFER_BYTES = 24_000_000;

/** From the end of a channel's window to where it is joined, three segments as a rule. */
const JOINED_SEC = 30;

type OwnMembers =
  | "currentTime"
  | "duration"
  | "availableAudioTracks"
  | "availableSubtitleTracks"
  | "replaceAsync"
  | "play"
  | "addListener"
  | "release";

/** A player without a source. */
export function createVideoPlayer(plays: "content" | "ads" = "content"): VideoPlayer {
  const player = createPlatformPlayer(null);
  const { replaceAsync, play, addListener, release } = player;
  const prototype = Object.getPrototypeOf(player);
  const platform = <Name extends keyof PlatformPlayer>(name: Name): PlatformPlayer[Name] =>
    Reflect.get(prototype, name, player);
  const stepSec = () => (player.playing ? player.timeUpdateEventInterval : 0);
  let opening = new AbortController();
  let timeline: ReturnType<typeof createLiveTimeline> | undefined;
  let source: Omit<VideoSource, "isLive"> | undefined;
  let isOpen = false;
  /** A player at its end is idle, too. */
  let hasEnded = false;
  const guard = createPositionGuard({
    position: () => platform("currentTime"),
    seek,
    isChannel: () => timeline !== undefined,
  });
  // Android's default shifts the pitch with the speed.
  player.preservesPitch = true;
  player.bufferOptions = {
    preferredForwardBufferDuration: BUFFER_SEC,
    maxBufferBytes: BUFFER_BYTES,
    // Limited by size, a full buffer has no room for another language. Ads have none.
    prioritizeTimeOverSizeThreshold: plays === "content",
  };

  /** Where a channel is, back in its place if a headset has moved it. */
  function position(): WindowPosition {
    guard.reported(platform("currentTime"));
    return {
      currentTime: platform("currentTime"),
      currentLiveTimestamp: player.currentLiveTimestamp,
      stepSec: stepSec(),
    };
  }

  function seek(sec: number) {
    guard.sought(sec);
    Reflect.set(prototype, "currentTime", sec, player);
  }

  /** Leaves out the time of a picture that stands still, which Android goes on reporting. */
  function whenMoved(listener: VideoPlayerEvents["timeUpdate"]): (event: TimeUpdateEventPayload) => void {
    let toldSec: number | undefined;
    return (event) => {
      // A channel begins at the start of its window, until it is joined.
      if (isOpen && !guard.reported(event.currentTime)) return;
      const currentTime = timeline?.timeAt({ ...event, stepSec: stepSec() }) ?? event.currentTime;
      if (currentTime === toldSec) return;
      toldSec = currentTime;
      listener({ currentTime });
    };
  }

  /** A channel is joined near its end, unless a headset has moved it before that was known. */
  function join() {
    guard.sought(platform("duration") - JOINED_SEC);
    timeline = createLiveTimeline(position(), steadyTimers.now);
  }

  /** Only another load prepares a player that the media session has stopped. The guard leads it back to its place. */
  function prepareAgain() {
    if (!source) return;
    player.pause();
    replaceAsync.call(player, source).catch(() => {});
  }

  /** A player at its end is idle until a seek. One that stays so was stopped there, which nothing reports. */
  function isIdleAfterSeek(): boolean {
    // Reading the time waits until the seek has been carried out.
    platform("currentTime");
    return player.status === "idle";
  }

  function statusChanged() {
    if (player.status === "idle") {
      if (!hasEnded) prepareAgain();
      return;
    }
    // At the end, the media session's Play begins anew.
    if (hasEnded) guard.reset();
    hasEnded = false;
  }

  const subscriptions = [
    addListener.call(player, "statusChange", statusChanged),
    addListener.call(player, "playToEnd", () => {
      hasEnded = true;
    }),
  ];

  const own: Pick<VideoPlayer, OwnMembers> = {
    get currentTime() {
      return timeline ? timeline.timeAt(position()) : platform("currentTime");
    },
    set currentTime(sec) {
      const targetSec = timeline ? timeline.seekTarget(sec, position()) : sec;
      seek(targetSec);
      if (hasEnded && isIdleAfterSeek()) {
        hasEnded = false;
        prepareAgain();
      }
    },
    get duration() {
      return timeline ? Number.POSITIVE_INFINITY : platform("duration");
    },
    get availableAudioTracks() {
      return named(platform("availableAudioTracks"));
    },
    get availableSubtitleTracks() {
      return named(platform("availableSubtitleTracks"));
    },
    /** Android's resolves before it knows anything of the stream. */
    async replaceAsync({ isLive, ...next }) {
      opening.abort();
      opening = new AbortController();
      timeline = undefined;
      source = next;
      isOpen = false;
      guard.reset();
      const isJoined = isLive && sourceLoaded(player, opening.signal);
      await Promise.all([isJoined, replaceAsync.call(player, next)]);
      isOpen = true;
      if (isLive && player.isLive) join();
    },
    play() {
      // After a long pause the window lies ahead, and what was fetched before leads nowhere. Every seek ends in the window.
      if (timeline && platform("currentTime") < 0) own.currentTime = timeline.timeAt(position());
      play.call(player);
    },
    addListener(name, listener) {
      const told = name === "timeUpdate" ? whenMoved(listener as VideoPlayerEvents["timeUpdate"]) : listener;
      return addListener.call(player, name, told as never);
    },
    release() {
      opening.abort();
      for (const subscription of subscriptions) subscription.remove();
      release.call(player);
    },
  };
  // Exchanged on the platform's object itself, since that is what the surface needs.
  return Object.defineProperties(player, Object.getOwnPropertyDescriptors(own)) as VideoPlayer;
}

/** Devices have everything at hand. */
export function prepareVideoPlayer(): void {}
