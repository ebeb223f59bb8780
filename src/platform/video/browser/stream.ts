import type { VideoTrack } from "../video-player-port";

/** What a browser's video element plays, with the tracks that it can't choose itself. */
export interface BrowserStream {
  /** Where the element begins to play unless it is sought elsewhere. */
  beginsAt(): number;
  audioTracks(): readonly VideoTrack[];
  audioTrack(): VideoTrack | null;
  selectAudio(track: VideoTrack | null): void;
  textTracks(): readonly VideoTrack[];
  textTrack(): VideoTrack | null;
  selectText(track: VideoTrack | null): void;
  setMaxHeight(pixels: number | null): void;
  close(): void;
}

export interface BrowserStreamEvents {
  onError(): void;
  onAudioTracks(): void;
  onTextTracks(): void;
}

/** Waits until the element knows what it plays. */
export function metadataOf(video: HTMLVideoElement, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    video.addEventListener("loadedmetadata", () => resolve(), { once: true, signal });
    signal.addEventListener("abort", () => reject(signal.reason), { once: true });
  });
}

export function openFile(
  video: HTMLVideoElement,
  url: string,
  { onError }: Pick<BrowserStreamEvents, "onError">,
): BrowserStream {
  video.addEventListener("error", onError);
  video.src = url;
  return {
    beginsAt: () => 0,
    audioTracks: () => [],
    audioTrack: () => null,
    selectAudio() {},
    textTracks: () => [],
    textTrack: () => null,
    selectText() {},
    setMaxHeight() {},
    close() {
      video.removeEventListener("error", onError);
      video.removeAttribute("src");
      video.load();
    },
  };
}
