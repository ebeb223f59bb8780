/** "native" is the player module that shows ads, "standard" the platform's own video player. */
export type EngineKind = "native" | "standard";

/** Tracks are the same when language and label are; a missing label counts as an empty one. */
export interface EngineTrack {
  language?: string;
  label?: string;
}

export interface EngineSource {
  streamUrl: string;
  live?: boolean;
  /**
   * Where to go on in a stream that is loaded again. The engine reports this position until the stream has got there,
   * so that nothing takes the viewer to be at its start.
   */
  startSec?: number;
}

export interface EngineAd {
  id: string;
  url: string;
  mimeType?: string;
  durationSec?: number | null;
  skipOffsetSec?: number | null;
}

export interface EngineAdBreak {
  id: string;
  /** Seconds of content, or one of its ends. */
  position: "start" | "end" | number;
  /** The pod in play order. A break may be scheduled without it and be given it later under the same id. */
  ads?: readonly EngineAd[];
}

export type EngineAdEvent =
  /** The content reached a break that has no ads yet and is held there. */
  | { type: "due"; breakId: string }
  | { type: "adStart"; breakId: string; index: number }
  | { type: "adProgress"; breakId: string; index: number; positionSec: number; durationSec: number }
  | { type: "adEnd"; breakId: string; index: number }
  | { type: "adError"; breakId: string; index: number; code: string }
  | { type: "breakEnd"; breakId: string };

export interface EngineCallbacks {
  /** The position counts from where the stream began; for a live stream that is where it was joined. */
  onTime?(positionSec: number, durationSec: number): void;
  onPlayingChange?(playing: boolean): void;
  /** Playback stopped against the viewer's wish, and the engine has paused itself. */
  onInterrupted?(): void;
  /** Playback goes on past the application, as a headset's button makes it do. It is to count as the viewer's Play. */
  onResumed?(): void;
  onError?(error: "PLAYBACK"): void;
  onEnded?(): void;
  onTracks?(): void;
  onAdEvent?(event: EngineAdEvent): void;
}

/** The video engine behind every player. Only the native engine has the optional operations. */
export interface PlayerEngine {
  load(source: EngineSource): Promise<void>;
  play(): Promise<void>;
  pause(): void;
  setMuted(muted: boolean): void;
  /** From 0 to 1. */
  setVolume?(volume: number): void;
  seek(sec: number): void;
  audioLanguages(): readonly string[];
  selectAudioLanguage(language: string): void;
  audioTracks(): readonly EngineTrack[];
  selectAudioTrack(track: EngineTrack): void;
  textTracks(): readonly EngineTrack[];
  /** Null turns subtitles off. */
  selectTextTrack(track: EngineTrack | null): void;
  setRate(rate: number): void;
  /** Caps the picture's height; without a value there is no cap. */
  setMaxHeight(pixels?: number): void;
  scheduleAdBreaks?(breaks: readonly EngineAdBreak[]): void;
  /** Drops a break; content held at it plays on. */
  dropAdBreak?(id: string): void;
  skipAd?(): void;
  destroy(): Promise<void>;
}
