import type { Clock } from "./clock";
import { type BufferOptions, fullBufferSec, hasRoomForTrack, SEGMENT_SEC } from "./load-control";
import type { SharedObjectClasses } from "./shared-object";
import type { ViewTree } from "./view-tree";

type Status = "idle" | "loading" | "readyToPlay" | "error";

interface Track {
  id: string;
  language: string;
  /** The language's name. */
  label: string;
  /** The track's name in the stream. */
  name: string;
}

/** Properties of a loaded stream. */
export interface Media {
  durationSec: number;
  /** Where a channel is joined. Its length is that of its window, which moves on. */
  liveSec?: number;
  /** A channel's playlist may leave out when it was broadcast. */
  hasDates?: boolean;
}

export interface VideoPlayer {
  readonly __expo_shared_object_id__: number;
  /** Every address that was loaded, in order. */
  readonly loads: readonly string[];
  readonly seeks: readonly number[];
  readonly isReleased: boolean;
  readonly state: Readonly<PlayerState>;
  /** How far the picture lies behind the place where the channel was joined, which moves on with the window. */
  readonly behindSec: number;
  play(): void;
  pause(): void;
  seekBy(sec: number): void;
  /** No more data arrives. */
  stall(): void;
  /** What has yet to be loaded can't be. */
  cutOff(): void;
  /** The media session's Play, which also tries a stream again that has failed. */
  resume(): void;
  /** The media session's Stop: only that Play, or another load, prepares the player again. */
  stop(): void;
  /** The media session's Previous: to the start of a film, or of a channel's window. */
  previous(): void;
  /** The media session's Next: to what is on in a channel. */
  next(): void;
  /** A channel's dates go on later than they were, and its picture as before. */
  skipDates(sec: number): void;
}

interface PlayerState {
  uri?: string;
  /** When the first segment of the window was broadcast. */
  windowStartMs?: number;
  /** What was fetched of a channel, and is left to play, since its window went past it. */
  leftSec?: number;
  positionSec: number;
  durationSec: number;
  status: Status;
  isPlaying: boolean;
  isPlayWanted: boolean;
  isStalled: boolean;
  isCutOff: boolean;
  isStopped: boolean;
  /** Another stream was loaded before. */
  isReload: boolean;
  wasSought: boolean;
  muted: boolean;
  volume: number;
  playbackRate: number;
  preservesPitch: boolean;
  audioTrack: Track | null;
  subtitleTrack: Track | null;
  tracks: readonly Track[];
}

const OPEN_MS = 800;
const SEEK_MS = 300;
const FILM_SEC = 3000;
const AD_SEC = 10;
/** Until the buffer is full. */
const FILL_MS = 10_000;
/** Then Android gives up a player that waits for what it doesn't fetch. */
const STUCK_MS = 4000;
/** Android's "unknown" in seconds, the duration while a second stream loads. */
const UNKNOWN_SEC = -9.223372036854776e15;
export const CHANNEL: Media = { durationSec: 14_400, liveSec: 14_382 };

const TRACKS: readonly Track[] = [
  { id: "ar", language: "ar", label: "Arabic", name: "العربية" },
  { id: "en-sdh", language: "en", label: "English", name: "English SDH" },
  { id: "en", language: "en", label: "English", name: "English" },
];

const EMPTY: PlayerState = {
  uri: undefined,
  windowStartMs: undefined,
  leftSec: undefined,
  positionSec: 0,
  durationSec: 0,
  status: "idle",
  isPlaying: false,
  isPlayWanted: false,
  isStalled: false,
  isCutOff: false,
  isStopped: false,
  isReload: false,
  wasSought: false,
  muted: false,
  volume: 1,
  playbackRate: 1,
  preservesPitch: false,
  audioTrack: null,
  subtitleTrack: null,
  tracks: [],
};

export interface ExpoVideoOptions {
  clock: Clock;
  views: ViewTree;
  classes: SharedObjectClasses;
  players: VideoPlayer[];
  /** By parts of addresses. */
  media: Map<string, Media>;
}

/**
 * The player of `expo-video` as its Kotlin behaves, which is unlike a browser's: a load resolves before anything of the
 * stream is known, time updates go on while the picture stands still, and one that was released throws.
 */
export function createExpoVideo({ clock, views, classes, players, media }: ExpoVideoOptions) {
  function mediaOf(uri = ""): Media {
    const known = [...media].find(([part]) => uri.includes(part))?.[1];
    if (known) return known;
    if (uri.includes("/live-")) return CHANNEL;
    return { durationSec: uri.includes(".mp4") ? AD_SEC : FILM_SEC };
  }

  class Player extends classes.SharedObject implements VideoPlayer {
    readonly loads: string[] = [];
    readonly seeks: number[] = [];
    private held: PlayerState = { ...EMPTY };
    private buffering?: number;
    private timeUpdates?: number;
    private segments?: number;
    private intervalSec = 0;
    private openedAtMs = 0;
    bufferOptions: BufferOptions = {};

    constructor() {
      super();
      players.push(this);
      // An empty player reports its end when it is prepared.
      clock.after(0, () => this.emit("playToEnd"));
    }

    get state(): PlayerState {
      if (this.isReleased) throw new Error("Cannot use shared object that was already released");
      return this.held;
    }

    private follow(status: Status) {
      const { state } = this;
      const isPlaying = status === "readyToPlay" && state.isPlayWanted;
      const hasChanged = { status: status !== state.status, isPlaying: isPlaying !== state.isPlaying };
      Object.assign(state, { status, isPlaying });
      if (hasChanged.status) clock.after(0, () => this.emit("statusChange", { status }));
      if (hasChanged.isPlaying) clock.after(0, () => this.emit("playingChange", { isPlaying }));
    }

    private buffer(ms: number) {
      clock.cancel(this.buffering);
      this.follow("loading");
      this.buffering = clock.after(ms, () => {
        if (this.isReleased || this.state.isStalled) return;
        if (this.state.isCutOff) this.follow("error");
        else this.show();
      });
    }

    private show() {
      const { state } = this;
      if (state.durationSec === 0) {
        const { durationSec, liveSec } = mediaOf(state.uri);
        if (liveSec !== undefined) {
          if (!state.wasSought) state.positionSec = liveSec;
          state.windowStartMs = clock.now() - durationSec * 1000;
          this.segments = clock.every(SEGMENT_SEC * 1000, () => this.moveWindow());
        }
        Object.assign(state, { durationSec, tracks: TRACKS });
        this.emit("sourceLoad", { duration: durationSec });
        this.tellTracks();
      }
      this.follow("readyToPlay");
      for (const view of views.shown()) {
        if (view.props.player === this.__expo_shared_object_id__) views.emit(view, "topFirstFrameRender");
      }
    }

    private tellTracks() {
      if (this.isReleased) return;
      this.emit("availableSubtitleTracksChange");
      this.emit("availableAudioTracksChange");
    }

    /** The next segment takes the place of the first one, from which positions count. */
    private moveWindow() {
      const { state } = this;
      state.positionSec -= SEGMENT_SEC;
      const bufferSec = fullBufferSec(this.bufferOptions);
      if (state.positionSec < -bufferSec) state.leftSec ??= bufferSec;
      state.windowStartMs = (state.windowStartMs ?? 0) + SEGMENT_SEC * 1000;
      if (state.status === "loading" && state.positionSec < state.durationSec) this.buffer(SEEK_MS);
    }

    private tellTime(afterSec: number) {
      const { state } = this;
      if (state.isPlaying && state.leftSec !== undefined) {
        state.leftSec -= afterSec;
        if (state.leftSec <= 0) this.follow("error");
      }
      if (state.isPlaying) {
        state.positionSec = Math.min(state.durationSec, state.positionSec + afterSec * state.playbackRate);
        if (state.positionSec >= state.durationSec) {
          this.follow(this.isLive ? "loading" : "idle");
          if (!this.isLive) this.emit("playToEnd");
        }
      }
      if (this.isReleased) return;
      this.emit("timeUpdate", {
        currentTime: state.positionSec,
        currentLiveTimestamp: this.currentLiveTimestamp,
      });
    }

    async replaceAsync(source: { uri: string } | null) {
      // Later than a seek that is requested after it.
      await clock.soon(undefined);
      const { isPlayWanted, muted, volume, playbackRate, preservesPitch, status, isPlaying } = this.state;
      const kept = { isPlayWanted, muted, volume, playbackRate, preservesPitch, status, isPlaying };
      const isReload = this.state.tracks.length > 0;
      clock.cancel(this.segments);
      Object.assign(this.state, EMPTY, kept, { isReload });
      // The last stream's tracks have gone.
      if (isReload) clock.after(0, () => this.tellTracks());
      if (source) {
        this.state.uri = source.uri;
        this.loads.push(source.uri);
        this.openedAtMs = clock.now();
        this.buffer(OPEN_MS);
      }
    }
    play() {
      this.state.isPlayWanted = true;
      this.follow(this.state.status);
    }
    pause() {
      this.state.isPlayWanted = false;
      this.follow(this.state.status);
    }
    seekBy(sec: number) {
      this.seekTo(Math.max(0, this.state.positionSec + sec));
    }
    stall() {
      this.state.isStalled = true;
      this.follow("loading");
    }
    cutOff() {
      this.state.isCutOff = true;
    }
    resume() {
      if (this.state.isStopped || this.state.status === "error") {
        Object.assign(this.state, { isStopped: false, isCutOff: false });
        this.buffer(SEEK_MS);
      }
      // At the end, it begins again.
      if (this.state.durationSec > 0 && this.state.positionSec >= this.state.durationSec) this.seekTo(0);
      // The application may have a play function of its own.
      Player.prototype.play.call(this);
    }
    stop() {
      clock.cancel(this.buffering);
      this.state.isStopped = true;
      this.follow("idle");
    }
    previous() {
      this.seekTo(0);
    }
    next() {
      const { liveSec } = mediaOf(this.state.uri);
      if (liveSec !== undefined) this.seekTo(liveSec);
    }
    skipDates(sec: number) {
      this.state.windowStartMs = (this.state.windowStartMs ?? 0) + sec * 1000;
    }
    override release() {
      clock.cancel(this.timeUpdates);
      clock.cancel(this.buffering);
      clock.cancel(this.segments);
      super.release();
    }

    get currentTime() {
      return this.state.positionSec;
    }
    set currentTime(sec: number) {
      this.seekTo(sec);
    }
    private seekTo(sec: number) {
      this.seeks.push(sec);
      // Cut to whole milliseconds.
      Object.assign(this.state, { positionSec: Math.trunc(sec * 1000) / 1000, wasSought: true });
      if (sec >= 0) this.state.leftSec = undefined;
      // Only a load prepares a player again that has failed or was stopped.
      if (this.state.isStopped || this.state.status === "error") return;
      // Ahead of a channel's last segment there is nothing yet: the player waits for it.
      if (this.isLive && sec >= this.state.durationSec) this.follow("loading");
      else this.buffer(this.state.durationSec === 0 ? OPEN_MS : SEEK_MS);
    }
    get currentLiveTimestamp() {
      const { windowStartMs, positionSec, uri } = this.state;
      if (windowStartMs === undefined || mediaOf(uri).hasDates === false) return null;
      return windowStartMs + positionSec * 1000;
    }
    get isLive() {
      return this.state.windowStartMs !== undefined;
    }
    get behindSec() {
      return (mediaOf(this.state.uri).liveSec ?? 0) - this.state.positionSec;
    }
    get timeUpdateEventInterval() {
      return this.intervalSec;
    }
    set timeUpdateEventInterval(sec: number) {
      this.intervalSec = sec;
      clock.cancel(this.timeUpdates);
      this.timeUpdates = sec > 0 ? clock.every(sec * 1000, () => this.tellTime(sec)) : undefined;
    }
    get duration() {
      const { durationSec, isReload } = this.state;
      return durationSec === 0 && isReload ? UNKNOWN_SEC : durationSec;
    }
    get playing() {
      return this.state.isPlaying;
    }
    get status() {
      return this.state.status;
    }
    get audioTrack() {
      return this.state.audioTrack;
    }
    /** Another language has yet to be fetched. */
    set audioTrack(track: Track | null) {
      const { audioTrack } = this.state;
      this.state.audioTrack = track;
      if (!audioTrack || track?.id === audioTrack.id) return;
      const isFull = clock.now() - this.openedAtMs > FILL_MS;
      const isStuck = isFull && !hasRoomForTrack(this.bufferOptions);
      if (isStuck) this.cutOff();
      this.buffer(isStuck ? STUCK_MS : SEEK_MS);
    }
    get availableAudioTracks() {
      return this.state.tracks;
    }
    get availableSubtitleTracks() {
      return this.state.tracks;
    }
  }

  const settings = ["muted", "volume", "playbackRate", "preservesPitch", "subtitleTrack"] as const;
  for (const name of settings) {
    Object.defineProperty(Player.prototype, name, {
      get(this: Player) {
        return this.state[name];
      },
      set(this: Player, value: never) {
        (this.state as unknown as Record<string, unknown>)[name] = value;
      },
    });
  }
  class VideoThumbnail {}
  return { VideoPlayer: Player, VideoThumbnail };
}
