import type { AdReport } from "../../models/ads";
import { NEXT_OFF } from "../../models/playback/controls/next-card";
import { createNextCountdown } from "../../models/playback/controls/next-countdown";
import {
  IDLE_SNAPSHOT,
  type NextTarget,
  type PlaybackSnapshot,
  type PlayerError,
  withAdReport,
} from "../../models/playback/playback-snapshot";
import type { PlayItem } from "../../models/playback/start/play-item";
import { SKIP_SEC } from "../../models/playback/stream/busy-state";
import { type EndKind, savedPosition } from "../../models/playback/stream/start-check";
import { clamp } from "../../models/values";
import { createStreamSession, type SessionRequest } from "./playback-session";
import type { PlayerAction } from "./player-keys";
import type { PlayerModelOptions, StartOptions } from "./player-model-options";
import { type Opening, openingOf } from "./player-opening";
import { createPlayerTracks } from "./player-tracks";
import { createPlayingStream, type PlayingStream } from "./playing-stream";

export const VOLUME_STEP = 0.1;

const inTenths = (volume: number) => Math.round(clamp(volume, 0, 1) * 10) / 10;

const codeOf = (error: unknown): string => {
  const { code } = (error ?? {}) as { code?: unknown };
  return typeof code === "string" ? code : "PLAYBACK";
};

/** Why nothing was started, as the snapshot shows it. */
function startError(
  refused: Exclude<SessionRequest, { kind: "started" | "left" | "serviceUnavailable" }>,
): PlayerError {
  if (refused.kind === "error") return { kind: "start", code: codeOf(refused.err), canRetry: true };
  return { ...refused, canRetry: false };
}

/** A whole player without a screen. */
export function createPlayerModel(options: PlayerModelOptions) {
  const { timers, autoplay = true, chain = 0, trackPrefs, profileId } = options;
  let { nextTitle } = options;
  let snapshot: PlaybackSnapshot = {
    ...IDLE_SNAPSHOT,
    volume: inTenths(options.initialVolume ?? 1),
    muted: options.initialMuted ?? false,
  };
  let item: PlayItem | undefined;
  let asked: StartOptions = {};
  let opening: Opening | undefined;
  let stream: PlayingStream | undefined;
  let next: NextTarget | undefined;
  /** Incremented by each start and each leave: callbacks of an earlier generation are ignored. */
  let generation = 0;

  function change(changed: Partial<PlaybackSnapshot>) {
    snapshot = { ...snapshot, ...changed };
    const { status, ad, live } = snapshot;
    options.prerollCap?.watching(status === "playing" && !ad && !live && !stream?.inClientBreak());
    options.onChange?.(snapshot);
  }

  const report = (event: AdReport) => change({ adEvents: withAdReport(snapshot, event) });
  const hasPosition = () => stream?.isReady() === true && !snapshot.live;

  const session = createStreamSession({
    ...options,
    position: () => (hasPosition() ? savedPosition(snapshot.positionSec, snapshot.durationSec) : undefined),
    duration: () => (hasPosition() ? snapshot.durationSec : undefined),
    onEnded: () => stream?.fail({ kind: "elsewhere", canRetry: true }),
    onKidsStop(code) {
      stream?.fail({ kind: "kids", code, canRetry: false });
      options.onKidsStop?.(code);
    },
  });

  const tracks = createPlayerTracks({
    snapshot: () => snapshot,
    engine: () => stream?.engine,
    change,
    save: (choice) => void trackPrefs?.save(profileId, choice),
  });

  const card = createNextCountdown(timers, {
    onChange: (state) => change({ next: state.phase === "off" ? NEXT_OFF : { ...state, target: next } }),
    onGo: () => moveOn(true),
  });

  function moveOn(auto: boolean) {
    if (!next) return;
    card.off();
    change({ next: NEXT_OFF });
    options.onNext?.(next, { auto, chain: auto ? chain + 1 : 0 });
  }

  function atCredits() {
    if (next && opening) {
      card.event({ type: "credits", autoplay, chain, countdownSec: opening.countdownSec });
    }
  }

  const countAgain = (type: "again" | "continue") => {
    if (next && opening) card.event({ type, countdownSec: opening.countdownSec });
  };

  function creditsSec(): number | undefined {
    const { creditsStart = 0 } = opening?.markers ?? {};
    const { durationSec } = snapshot;
    return creditsStart > 0 && !(durationSec > 0 && creditsStart >= durationSec) ? creditsStart : undefined;
  }

  function contentReached(contentSec: number) {
    const credits = creditsSec();
    if (credits === undefined) return;
    if (contentSec >= credits) atCredits();
    else card.event("before-credits");
  }

  function ended(end: EndKind) {
    const { positionSec, durationSec } = snapshot;
    if (end === "replay") {
      card.off();
      const cappedSec = savedPosition(positionSec, durationSec);
      change({ status: "ended", replay: true, positionSec: cappedSec, ad: null, next: NEXT_OFF });
      void session.stop();
      return;
    }
    change({ status: "ended", positionSec: durationSec || positionSec, ad: null, canSkipAd: false });
    void session.stop();
    atCredits();
  }

  async function tearDown() {
    const old = stream;
    stream = undefined;
    opening = undefined;
    next = undefined;
    card.off();
    await old?.close();
  }

  /** Returns false when the player has been asked for something else meanwhile. */
  async function open(request: SessionRequest, of: PlayItem, mine: number): Promise<boolean> {
    if (request.kind !== "started") {
      if (request.kind === "left") return false;
      if (request.kind === "serviceUnavailable")
        change({ status: "unavailable", unavailable: request.state });
      else change({ status: "error", error: startError(request) });
      return false;
    }
    const saved = await trackPrefs?.load(profileId).catch(() => undefined);
    if (mine !== generation) return false;
    const { start } = request;
    opening = openingOf(start, of, saved, asked, { ...options, nextTitle });
    next = opening.next;
    change(opening.shown);
    tracks.opened(saved);
    stream = createPlayingStream({
      ...options,
      start,
      opening,
      autoplayed: asked.autoplayed === true,
      snapshot: () => snapshot,
      change,
      report,
      onPause: session.beatNow,
      onContentTime: contentReached,
      onTracks: tracks.apply,
      onEnded: ended,
      onFailed(error) {
        card.stop();
        change({ status: "error", error });
      },
    });
    return true;
  }

  async function start(of: PlayItem | undefined, how: StartOptions = {}): Promise<void> {
    if (!of) return;
    generation += 1;
    const mine = generation;
    item = of;
    asked = how;
    // While the position is still that of what played until now.
    void session.stop();
    const closed = tearDown();
    change({
      status: "loading",
      error: undefined,
      unavailable: undefined,
      liveState: undefined,
      replay: undefined,
      ad: null,
      canSkipAd: false,
      next: NEXT_OFF,
      positionSec: 0,
      durationSec: 0,
    });
    await closed;
    if (mine !== generation || !(await open(await session.request(of), of, mine)) || !stream) return;
    const opened = stream;
    try {
      await opened.load();
    } catch {
      if (mine === generation) opened.fail({ kind: "engine", code: "PLAYBACK", canRetry: true });
      return;
    }
    if (mine !== generation || snapshot.status === "error") return;
    opened.engine.setMuted(snapshot.muted);
    opened.engine.setVolume?.(snapshot.volume);
    tracks.apply();
    await opened.begin(how);
  }

  async function play(): Promise<void> {
    if (!stream?.isReady() || snapshot.status === "error") return;
    if (snapshot.status === "ended") await start(item, { startSec: 0 });
    else await stream.play();
  }

  function pause() {
    if (stream?.isReady()) stream.pause();
  }

  function retry(): Promise<void> {
    const { status, error, positionSec, live } = snapshot;
    if (status !== "unavailable" && !(status === "error" && error?.canRetry)) return Promise.resolve();
    // A stream that never began leaves the viewer where they wanted to start.
    if (!stream?.isReady()) return start(item, asked);
    return start(item, live ? {} : { startSec: positionSec, stored: false });
  }

  function setVolume(wanted: number) {
    const volume = inTenths(wanted);
    const muted = snapshot.muted && volume <= snapshot.volume;
    stream?.engine.setVolume?.(volume);
    if (muted !== snapshot.muted) stream?.engine.setMuted(muted);
    change({ volume, muted });
  }

  const operations = {
    snapshot: () => snapshot,
    start,
    retry,
    play,
    pause,
    async togglePlay() {
      if (snapshot.status === "playing") pause();
      else if (snapshot.status !== "buffering") await play();
    },
    seekTo: (sec: number) => stream?.seekTo(sec),
    seekBy: (deltaSec: number) => stream?.seekBy(deltaSec),
    seekBack10: () => stream?.seekBy(-SKIP_SEC),
    seekForward10: () => stream?.seekBy(SKIP_SEC),
    setVolume,
    volumeUp: () => setVolume(snapshot.volume + VOLUME_STEP),
    volumeDown: () => setVolume(snapshot.volume - VOLUME_STEP),
    toggleMute() {
      stream?.engine.setMuted(!snapshot.muted);
      change({ muted: !snapshot.muted });
    },
    selectAudio: tracks.selectAudio,
    selectText: tracks.selectText,
    toggleSubtitles: tracks.toggleSubtitles,
    skipAd: () => stream?.skipAd(),
    startOver: () => stream?.startOver(),
    goLive: () => stream?.goLive(),
    setNextTitle(title: PlayerModelOptions["nextTitle"]) {
      nextTitle = title;
      if (!opening || opening.live || opening.next?.kind === "episode" || card.state().phase !== "off")
        return;
      next = title && { kind: "title", ...title };
    },
    cancelNext: () => card.event("cancel"),
    countdownAgain: () => countAgain("again"),
    continueWatching: () => countAgain("continue"),
    watchCredits: () => card.event("before-credits"),
    playNext: () => moveOn(false),
    dispatch(action: PlayerAction) {
      if (action === "toggleFullscreen") options.onToggleFullscreen?.();
      else void operations[action]?.();
    },
    async leave() {
      generation += 1;
      const mine = generation;
      void session.stop();
      await tearDown();
      if (mine === generation) change({ status: "idle" });
    },
    creditsSec,
  };
  return operations;
}

export type PlayerModel = ReturnType<typeof createPlayerModel>;
