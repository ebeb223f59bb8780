import {
  chapterSegments,
  chromeHideMs,
  createLiveBadge,
  maxHeightFor,
  NEXT_OFF,
  type NextEpisode,
  nextCountdownSec,
  type PlayerTimes,
  type Quality,
  type Speed,
  type SubtitleSize,
} from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import { SIZES } from "../../ui/theme/sizes";
import type { AdRules } from "../ads";
import { fullPlayerChrome } from "../chrome/chrome-rules";
import { createTitleTracks, type TitleTracksOptions } from "../tracks/title-tracks";
import { createChrome } from "./chrome";
import { createFullEngineDriver, type FullEngineDriverOptions } from "./full-engine-driver";
import { createNextEpisode, type NextEpisodeOptions, type NextEpisodeState } from "./next-episode";
import { isOnAir, type PlayingMedia } from "./playing-media";
import { type StreamView, streamView } from "./stream-view";

const COUNTDOWN_SEC = 8;
const NO_NEXT: NextEpisodeState = { card: NEXT_OFF, watchesCredits: false };

export interface FullPlayerControllerOptions
  extends Omit<FullEngineDriverOptions, "onTracks" | "onStopped" | "onEnded" | "onPlayAfterEnd">,
    Pick<NextEpisodeOptions, "chain" | "autoplay" | "isDeclined" | "onDeclined"> {
  /** The build's own times. */
  times: PlayerTimes;
  rules: Pick<AdRules, "skip">;
  loadTracks: TitleTracksOptions["load"];
  saveTracks: TitleTracksOptions["save"];
  subtitleSize: SubtitleSize;
  saveSubtitleSize(size: SubtitleSize): void;
  onNext: NextEpisodeOptions["onGo"];
}

/** State and controls of the player screen. */
export function createFullPlayerController(options: FullPlayerControllerOptions) {
  const { media, rules, timers, times } = options;
  let { vod } = media;
  const changes = createListeners();
  const chrome = createChrome(timers, chromeHideMs(times, SIZES.player.hideAfterMs), changed);
  const badge = createLiveBadge(timers, (isShown) => {
    isBadgeShown = isShown;
    changes.emit();
  });
  const playback = createFullEngineDriver({
    ...options,
    onTracks: applyChoices,
    onStopped: chrome.wake,
    onEnded: () => next?.ended(),
    onPlayAfterEnd: () => next?.playAfterEnd() ?? false,
  });
  const { breaks, engine } = playback;
  let isBadgeShown = false;
  let isIntroSkipped = false;
  let speed: Speed = 1;
  let quality: Quality = "auto";
  let { subtitleSize } = options;
  let view = currentView();
  let chapters = chapterSegments(vod?.chapters, view.durationSec);

  const tracks = createTitleTracks({
    tracks: vod?.tracks,
    engine: () => (playback.state().loaded ? engine() : undefined),
    load: options.loadTracks,
    save: options.saveTracks,
    onChange: changes.emit,
  });

  const nextCard = (episode: NextEpisode) =>
    createNextEpisode({
      next: episode,
      chain: options.chain,
      countdownSec: nextCountdownSec(times, episode.countdownSec || COUNTDOWN_SEC),
      timers,
      autoplay: options.autoplay,
      isHeld: isCardHeld,
      isDeclined: options.isDeclined,
      onDeclined: options.onDeclined,
      onChange: changes.emit,
      onStillWatching: playback.pause,
      onGo: options.onNext,
    });
  let next = vod?.next && nextCard(vod.next);

  function currentView(): StreamView {
    return streamView(vod, breaks, rules, playback.state());
  }

  playback.subscribe(() => {
    const last = view;
    view = currentView();
    if (view.durationSec !== last.durationSec) {
      chapters = chapterSegments(vod?.chapters, view.durationSec);
    }
    if (!view.isInIntro) isIntroSkipped = false;
    if (view.isDeviceAdOn && !last.isDeviceAdOn) chrome.interrupt();
    chrome.follow(view.isPlaying);
    next?.follow(view);
    // Whoever presses Play on a headset is still there.
    if (last.isPaused && !view.isPaused) next?.continueWatching();
    changed();
  });

  function changed() {
    badge.update({ live: isOnAir(media) && view.hasPlayed, controls: chrome.state().shown });
    changes.emit();
  }

  /** Nobody is led on to the next episode who has paused this one or uses its controls. */
  function isCardHeld() {
    return view.isPaused || chrome.isInUse();
  }

  /** Of the next episode's card, as the viewer sees it. While its countdown is held, the controls take its place. */
  function cardPhase() {
    const { card, watchesCredits } = next?.state() ?? NO_NEXT;
    const isHidden = watchesCredits || (card.phase !== "waiting" && isCardHeld());
    return isHidden ? "off" : card.phase;
  }

  /** Which of the controls are on show. */
  function shownControls() {
    const phase = cardPhase();
    const isCardAlone = phase === "counting" || phase === "go";
    return fullPlayerChrome((chrome.state().shown || view.isDeviceAdOn) && !isCardAlone, view.isDeviceAdOn);
  }

  function seekTo(sec: number) {
    chrome.wake();
    playback.seekTo(sec);
  }

  /** A stream that is loaded again has forgotten them. */
  function applyChoices() {
    tracks.apply();
    engine()?.setRate(speed);
    engine()?.setMaxHeight(maxHeightFor(quality));
  }

  return {
    ...playback,
    subscribe: changes.add,
    view: () => view,
    chrome: {
      ...chrome,
      toggle() {
        playback.accepted();
        chrome.toggle();
      },
    },
    /** A title without a next episode has played out, and nobody looks for a place to go back to. */
    isOver: () => !next && playback.state().hasEnded && !chrome.isInUse(),
    showsBadge: () => isBadgeShown,
    showsTopBar: () => shownControls().topBar,
    showsControls: () => shownControls().contentControls,
    showsNextCard: () => cardPhase() !== "off",
    canSkipIntro: () => view.isLoaded && view.ad === null && view.isInIntro && !isIntroSkipped,
    skipIntro() {
      const { introEnd } = vod?.markers ?? {};
      isIntroSkipped = introEnd !== undefined && playback.seekTo(introEnd);
      changes.emit();
    },
    togglePlay() {
      chrome.wake();
      playback.togglePlay();
    },
    seekTo,
    seekBy: (deltaSec: number) => seekTo(view.positionSec + deltaSec),
    startOver() {
      chrome.wake();
      playback.startOver();
    },
    /** False while the viewer waits for the picture, when nothing can be done. */
    goLive(): boolean {
      chrome.wake();
      const goes = playback.goLive();
      if (goes) badge.goLive();
      return goes;
    },
    /** Only titles have them. */
    chapters: () => chapters,
    namedChapters: () => chapters.filter(({ name }) => name !== ""),
    tracks,
    next: () => next,
    speed: () => speed,
    quality: () => quality,
    setSpeed(chosen: Speed) {
      speed = chosen;
      engine()?.setRate(speed);
      changes.emit();
    },
    setQuality(chosen: Quality) {
      quality = chosen;
      engine()?.setMaxHeight(maxHeightFor(quality));
      changes.emit();
    },
    subtitleSize: () => subtitleSize,
    setSubtitleSize(chosen: SubtitleSize) {
      subtitleSize = chosen;
      options.saveSubtitleSize(chosen);
      changes.emit();
    },
    skipAd() {
      if (view.canSkipAd) playback.skipAd();
    },
    continueWatching() {
      next?.continueWatching();
      if (!playback.state().hasEnded) void playback.play();
    },
    /** The service may say only after the start what there is to choose from, and what follows. */
    update(told: Pick<PlayingMedia, "vod" | "live">) {
      vod = told.vod;
      chapters = chapterSegments(vod?.chapters, view.durationSec);
      if (vod?.next) next ??= nextCard(vod.next);
      tracks.update(vod?.tracks);
      if (told.live) playback.updateChannel(told.live);
      changes.emit();
    },
    open() {
      void playback.open();
      void tracks.open();
    },
    close() {
      chrome.close();
      badge.dispose();
      next?.close();
      void playback.close();
    },
  };
}

export type FullPlayerController = ReturnType<typeof createFullPlayerController>;
