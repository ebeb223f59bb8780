import type { Locale } from "vyx-common/brand";
import { type AdState, breaksOf, matchTime } from "vyx-common/models/ads";
import { type PlaybackDescriptor, titleInfo } from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import { type AdRules, ssaiSkip } from "../ads/ad-rules";
import { csaiBreakOn, type DeviceAdState } from "../chrome/chrome-rules";
import { createStreamEngine, type DeviceAdsOptions, type StreamEngineOptions } from "../stream/stream-engine";

export interface InlinePlayerView {
  isPlaying: boolean;
  isMuted: boolean;
  /** Absent for a live stream, and until it is known. Seconds of content. */
  time: { positionSec: number; durationSec: number } | null;
  ad: AdState | null;
  canSkipAd: boolean;
  isDeviceAdOn: boolean;
  /** The languages to choose from; none when there is no choice. */
  languages: readonly Locale[];
  commentary: Locale;
}

export interface InlinePlayerOptions {
  descriptor: PlaybackDescriptor;
  choice: StreamEngineOptions["choice"];
  rules: AdRules;
  deviceAds: Pick<DeviceAdsOptions, "timers" | "prerollCap">;
  /** The screen's language, in which viewers expect the commentary. */
  locale: Locale;
  /** The viewer has paused, or goes on. */
  onPaused(isPaused: boolean): void;
  onError(code: "PLAYBACK"): void;
}

const isCommentary = (language: string): language is Locale => language === "ar" || language === "en";

/** Plays a match inside its page, without sound until the viewer wants it. */
export function createInlinePlayerController(options: InlinePlayerOptions) {
  const { descriptor, choice, rules } = options;
  const { streamUrl, live = false, ads, durationSec } = descriptor;
  const breaks = breaksOf(descriptor);
  const changes = createListeners();
  let isPlaying = false;
  let isMuted = true;
  let hasEnded = false;
  let streamSec = Number.NaN;
  let engineDurationSec = Number.NaN;
  let deviceAd: DeviceAdState = { ad: null, canSkip: false };
  let languages: readonly Locale[] = [];
  let commentary = options.locale;

  const stream = createStreamEngine({
    choice,
    source: { streamUrl, live },
    tracked: { playerEngine: choice.kind, info: titleInfo(descriptor), live, breaks },
    deviceAds: live ? undefined : { ...options.deviceAds, ads, rules, durationSec },
    onTime(sec, duration) {
      if (live) stream.navigator.start(sec);
      else stream.reached(sec);
      streamSec = sec;
      engineDurationSec = duration;
      changed();
    },
    onPlayingChange(playing) {
      isPlaying = playing;
      changed();
    },
    onInterrupted: () => options.onPaused(true),
    onResumed: resume,
    onEnded() {
      hasEnded = true;
      isPlaying = false;
      changed();
    },
    onTracks: offerCommentary,
    onError: fail,
    onDeviceAd(state) {
      deviceAd = state;
      changed();
    },
  });
  const { engine, navigator } = stream;
  let view = currentView();

  function timeNow(): InlinePlayerView["time"] {
    const contentSec = Number.isFinite(engineDurationSec)
      ? Math.round(matchTime(breaks, engineDurationSec))
      : 0;
    if (live || contentSec <= 0) return null;
    return { positionSec: matchTime(breaks, streamSec), durationSec: contentSec };
  }

  function currentView(): InlinePlayerView {
    const streamAd = navigator.ad();
    return {
      isPlaying,
      isMuted,
      time: timeNow(),
      ad: streamAd ?? deviceAd.ad,
      canSkipAd: streamAd ? ssaiSkip(streamAd, rules) : deviceAd.canSkip,
      isDeviceAdOn: csaiBreakOn(deviceAd),
      languages,
      commentary,
    };
  }

  function changed() {
    view = currentView();
    changes.emit();
  }

  function fail() {
    if (stream.end()) options.onError("PLAYBACK");
  }

  async function play() {
    // A device's player stays at the end, a browser's begins again by itself.
    if (hasEnded) engine()?.seek(0);
    hasEnded = false;
    try {
      await engine()?.play();
    } catch {
      // The button still offers it.
    }
  }

  function resume() {
    options.onPaused(false);
    void play();
  }

  function choose(language: Locale) {
    commentary = language;
    engine()?.selectAudioLanguage(language);
    changed();
  }

  /** A browser knows the languages once the stream is loaded, a device a moment later. */
  function offerCommentary() {
    const offered = engine()?.audioLanguages().filter(isCommentary) ?? [];
    if (offered.length < 2) return;
    languages = offered;
    choose(offered.includes(commentary) ? commentary : (offered[0] as Locale));
  }

  return {
    subscribe: changes.add,
    view: () => view,
    async open() {
      try {
        const player = await stream.load();
        if (!player) return;
        offerCommentary();
        player.setMuted(isMuted);
        await play();
      } catch {
        fail();
      }
    },
    togglePlay() {
      if (!isPlaying) {
        resume();
        return;
      }
      options.onPaused(true);
      engine()?.pause();
    },
    resume,
    toggleMute() {
      isMuted = !isMuted;
      engine()?.setMuted(isMuted);
      changed();
    },
    choose,
    skipAd: stream.skipAd,
    close: () => void stream.close(),
  };
}

export type InlinePlayerController = ReturnType<typeof createInlinePlayerController>;
