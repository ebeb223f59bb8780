export interface NativeTrack {
  id: string;
  language?: string;
  label?: string;
}

export interface NativeError {
  code: string;
  domain: string;
  nativeCode: string | number;
  httpStatus?: number;
}

export interface NativeAd {
  uri: string;
  mimeType?: string;
}

export interface NativeAdBreak {
  id: string;
  /** Seconds of content: 0 for the start, -1 for the end. */
  timeSec: number;
  /** Played in this order. Empty while they aren't known. */
  ads: readonly NativeAd[];
}

interface AdPlace {
  breakId: string;
  adIndex: number;
}

export interface NativePlayerEvents {
  time(event: { currentTime: number; duration: number }): void;
  playingChange(event: { isPlaying: boolean }): void;
  error(event: NativeError): void;
  interrupted(): void;
  /** It plays without a request, and goes on doing so. */
  resumed(): void;
  ended(): void;
  tracks(): void;
  /** Content reached a break without ads, and is held there. */
  adBreakDue(event: { breakId: string }): void;
  adStart(event: AdPlace): void;
  adProgress(event: AdPlace & { positionSec: number; durationSec: number }): void;
  adEnd(event: AdPlace): void;
  adError(event: AdPlace & { error: NativeError }): void;
  adBreakEnd(event: { breakId: string }): void;
}

/** The player that shows ads between the content. */
export interface NativePlayer {
  /** Seconds. */
  readonly currentTime: number;
  /** Negative for a live stream without end. */
  readonly duration: number;
  load(source: { uri: string; live: boolean }): Promise<void>;
  /** A browser may refuse, and then the promise rejects. */
  play(): Promise<void> | void;
  pause(): void;
  setMuted(muted: boolean): void;
  /** From 0 to 1. */
  setVolume(volume: number): void;
  seek(sec: number): void;
  audioTracks(): readonly NativeTrack[];
  textTracks(): readonly NativeTrack[];
  selectAudioTrack(id: string): void;
  selectTextTrack(id: string | null): void;
  setRate(rate: number): void;
  /** Null removes the cap. */
  setMaxHeight(pixels: number | null): void;
  /** A break of an id that is known replaces that one; handed its ads, it is played where content waits for it. */
  scheduleAdBreaks(breaks: readonly NativeAdBreak[]): void;
  /** Drops a break; content held at it plays on. */
  dropAdBreak(id: string): void;
  skipAd(): void;
  destroy(): void;
  addListener<Name extends keyof NativePlayerEvents>(
    name: Name,
    listener: NativePlayerEvents[Name],
  ): { remove(): void };
}

export interface NativePlayerModule {
  NativePlayer(): NativePlayer;
}
