/** A track of the stream that is loaded. */
export interface VideoTrack {
  id?: string;
  language?: string;
  label?: string;
}

export interface VideoSource {
  uri: string;
  contentType: "hls" | "dash" | "progressive";
  isLive?: boolean;
}

export type VideoPlayerStatus = "idle" | "loading" | "readyToPlay" | "error";

export interface VideoPlayerEvents {
  /** Only while the time moves. */
  timeUpdate(event: { currentTime: number }): void;
  playingChange(event: { isPlaying: boolean }): void;
  statusChange(event: { status: VideoPlayerStatus }): void;
  playToEnd(): void;
  availableAudioTracksChange(): void;
  availableSubtitleTracksChange(): void;
}

/** The platform's own video player, by the names that `expo-video` has for it. */
export interface VideoPlayer {
  /** Seconds. A live stream counts on from the start of the window that it was opened with. */
  currentTime: number;
  /** Infinite for a live stream. */
  readonly duration: number;
  /** The picture moves: false while it waits for data. */
  readonly playing: boolean;
  readonly status: VideoPlayerStatus;
  muted: boolean;
  /** From 0 to 1. */
  volume: number;
  playbackRate: number;
  /** Seconds between two time updates. */
  timeUpdateEventInterval: number;
  audioTrack: VideoTrack | null;
  subtitleTrack: VideoTrack | null;
  readonly availableAudioTracks: readonly VideoTrack[];
  readonly availableSubtitleTracks: readonly VideoTrack[];
  /** Resolves once the stream is exchanged, and for a live one, once the place where it is joined is known. */
  replaceAsync(source: VideoSource): Promise<void>;
  /** A browser may refuse, and then the promise rejects. */
  play(): Promise<void> | void;
  pause(): void;
  release(): void;
  /** Only where the platform can cap the picture's height; null removes the cap. */
  setMaxHeight?(pixels: number | null): void;
  addListener<Name extends keyof VideoPlayerEvents>(
    name: Name,
    listener: VideoPlayerEvents[Name],
  ): { remove(): void };
}
