import {
  createAdBreakNavigator,
  type EngineSource,
  type PlayerEngine,
  type SeekRedirect,
  type ServerAdBreak,
} from "vyx-common/models/playback";
import { profilePolicies } from "../../app/session/profile-policies";
import { timers } from "../../platform/timers";
import { type ScreenCsai, type ScreenCsaiOptions, startScreenCsai } from "../ads/screen-csai";
import { createPlaybackTracking, type PlaybackTrackingOptions } from "../analytics/playback-tracking";
import { trackedEngine } from "../analytics/tracked-engine";
import type { DeviceAdState } from "../chrome/chrome-rules";
import type { PlayerEngineChoice } from "../engine-adapters/choose-player-engine";
import { createWatchCount } from "./watch-count";

/** Options for client-side ads. */
export type DeviceAdsOptions = Pick<
  ScreenCsaiOptions,
  "ads" | "rules" | "timers" | "durationSec" | "prerollCap" | "autoplayed"
>;

/** Positions are on the stream's clock, which runs on through the breaks in it. After the end, nothing is called. */
export interface StreamEngineOptions {
  choice: Pick<PlayerEngineChoice, "kind" | "engine">;
  source: EngineSource;
  tracked: PlaybackTrackingOptions & { breaks: readonly ServerAdBreak[] };
  deviceAds?: DeviceAdsOptions;
  onTime(streamSec: number, engineDurationSec: number): void;
  onPlayingChange(isPlaying: boolean): void;
  onInterrupted(): void;
  /** The viewer has pressed Play on something else than these controls, or skips an ad. */
  onResumed(): void;
  onEnded?(): void;
  onTracks?(): void;
  onError(): void;
  onDeviceAd(state: DeviceAdState): void;
  /** The engine goes on to where the viewer had wanted to be before the ads. */
  onSeekResumed?(streamSec: number): void;
  /** The device plays ads: no seek has to arrive before the viewer may go on. */
  onSeekSettled?(): void;
}

/** One stream on a player's engine: opens it, leads it through its ads, and leaves nothing behind. */
export function createStreamEngine(options: StreamEngineOptions) {
  const { choice, source, tracked, deviceAds, onSeekResumed, onSeekSettled } = options;
  const navigator = createAdBreakNavigator(tracked.breaks);
  const tracking = createPlaybackTracking(tracked);
  const countWatching = createWatchCount({
    timers,
    watcher: () => profilePolicies.state().profileId,
    watched: profilePolicies.watched,
  });
  let engine: PlayerEngine | undefined;
  let ads: ScreenCsai | undefined;
  let isOver = false;

  const whileOn =
    <Args extends unknown[]>(listener?: (...args: Args) => void) =>
    (...args: Args) => {
      if (!isOver) listener?.(...args);
    };

  function settleInBreak() {
    if (ads?.inBreak()) onSeekSettled?.();
  }

  const openEngine = () =>
    trackedEngine(
      tracked,
      choice.engine,
      {
        onTime: whileOn(options.onTime),
        onPlayingChange: whileOn((isPlaying) => {
          countWatching(isPlaying);
          ads?.watching(isPlaying);
          if (isPlaying) settleInBreak();
          options.onPlayingChange(isPlaying);
        }),
        onInterrupted: whileOn(options.onInterrupted),
        // Android also tries a stream again that had failed: what then plays needs a session like any other.
        onResumed: options.onResumed,
        onEnded: whileOn(options.onEnded),
        onTracks: whileOn(options.onTracks),
        onError: whileOn(options.onError),
        onAdEvent: whileOn((event) => {
          ads?.onAdEvent(event);
          settleInBreak();
        }),
      },
      tracking,
    );

  const startAds = (player: PlayerEngine, resumeSec: number) =>
    deviceAds &&
    startScreenCsai({
      ...deviceAds,
      engineKind: choice.kind,
      engine: player,
      resumeSec,
      onState: whileOn(options.onDeviceAd),
      onAdReport: tracking.adEvent,
      onSeek: whileOn(onSeekResumed),
    });

  function follow({ toSec, sought }: SeekRedirect) {
    if (sought) onSeekResumed?.(toSec);
    engine?.seek(toSec);
  }

  return {
    engine: () => engine,
    navigator,
    isOver: () => isOver,
    inDeviceBreak: () => ads?.inBreak() === true,
    /** Loads the stream together with the ads before it; undefined when it was closed meanwhile. */
    async load(resumeSec = 0): Promise<PlayerEngine | undefined> {
      const player = openEngine();
      engine = player;
      ads = startAds(player, resumeSec);
      const prepared = ads?.prepare();
      await player.load(source);
      await prepared;
      return isOver ? undefined : player;
    },
    /** Reports the position reached; returns true when ads redirect playback. */
    reached(streamSec: number): boolean {
      const redirect = navigator.reached(streamSec);
      if (redirect) follow(redirect);
      return redirect !== undefined;
    },
    /** Where a seek goes first, for the ads of the device on its way. In seconds of content. */
    firstStop: (toSec: number): number => (ads ? ads.seek(navigator.contentSec(), toSec) : toSec),
    /** Where the viewer wants to be in the content, while ads are still to be seen on the way there. */
    wantedSec: () => navigator.wantedSec() ?? ads?.wantedSec(),
    skipAd() {
      // A headset may have paused it.
      options.onResumed();
      const redirect = navigator.skip();
      if (redirect) follow(redirect);
      else ads?.skip();
    },
    /** Ends the reports. False when they had ended: one broken stream may cause several. */
    end(): boolean {
      const isFirst = !isOver;
      isOver = true;
      countWatching(false);
      return isFirst;
    },
    async close() {
      isOver = true;
      countWatching(false);
      ads?.close();
      const closed = engine;
      engine = undefined;
      await closed?.destroy();
    },
  };
}

export type StreamEngine = ReturnType<typeof createStreamEngine>;
