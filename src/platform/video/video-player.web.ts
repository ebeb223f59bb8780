import { type BrowserStream, type BrowserStreamEvents, metadataOf, openFile } from "./browser/stream";
import type { VideoPlayer, VideoPlayerEvents, VideoPlayerStatus, VideoSource } from "./video-player-port";

/** Everything after which the element may play, wait or stand still where it did something else before. */
const CHANGES = [
  "playing",
  "pause",
  "waiting",
  "canplay",
  "seeking",
  "seeked",
  "emptied",
  "loadstart",
  "loadedmetadata",
  "ended",
] as const;

type Listeners = { [Name in keyof VideoPlayerEvents]: Set<VideoPlayerEvents[Name]> };

export interface BrowserVideoPlayer extends VideoPlayer {
  /** The surface puts it on the page. */
  readonly element: HTMLVideoElement;
}

const loadHls = () => import("./browser/hls");

/** Fetches what most streams need, so that it is there when one is opened. */
export const prepareVideoPlayer = (): void =>
  void loadHls()
    .then(({ prepareHls }) => prepareHls())
    .catch(() => {});

const openStream = async (
  video: HTMLVideoElement,
  { uri, contentType }: VideoSource,
  events: BrowserStreamEvents,
) => (contentType === "hls" ? (await loadHls()).openHls(video, uri, events) : openFile(video, uri, events));

/** A player without a source, over a video element. */
export function createVideoPlayer(): BrowserVideoPlayer {
  const video = document.createElement("video");
  video.playsInline = true;
  const listeners: Listeners = {
    timeUpdate: new Set(),
    playingChange: new Set(),
    statusChange: new Set(),
    playToEnd: new Set(),
    availableAudioTracksChange: new Set(),
    availableSubtitleTracksChange: new Set(),
  };
  let stream: BrowserStream | undefined;
  let opening = new AbortController();
  let status: VideoPlayerStatus = "idle";
  let playing = false;
  let toldSec: number | undefined;
  /** The element's time is still that of no place in particular. */
  let isFresh = true;
  let timeUpdates: ReturnType<typeof setInterval> | undefined;
  let intervalSec = 0;

  function emit<Name extends keyof VideoPlayerEvents>(
    name: Name,
    ...event: Parameters<VideoPlayerEvents[Name]>
  ) {
    for (const listener of [...listeners[name]]) (listener as (...args: typeof event) => void)(...event);
  }

  function change(next: VideoPlayerStatus) {
    const isPlaying = next === "readyToPlay" && !video.paused && !video.ended;
    const changed = { status: status !== next, playing: playing !== isPlaying };
    status = next;
    playing = isPlaying;
    if (changed.status) emit("statusChange", { status });
    if (changed.playing) emit("playingChange", { isPlaying });
  }

  function follow() {
    if (status === "error" || !stream) return;
    const isReady = video.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA || video.ended;
    change(isReady ? "readyToPlay" : "loading");
  }

  function tellTime() {
    if (!stream || video.currentTime === toldSec) return;
    toldSec = video.currentTime;
    emit("timeUpdate", { currentTime: toldSec });
  }

  function close() {
    opening.abort(new DOMException("Another stream was opened.", "AbortError"));
    stream?.close();
    stream = undefined;
    toldSec = undefined;
    isFresh = true;
  }

  for (const name of CHANGES) video.addEventListener(name, follow);
  video.addEventListener("seeked", tellTime);
  video.addEventListener("ended", () => emit("playToEnd"));

  return {
    element: video,
    get currentTime() {
      isFresh &&= video.currentTime === 0;
      return isFresh ? (stream?.beginsAt() ?? 0) : video.currentTime;
    },
    set currentTime(seconds) {
      isFresh = false;
      video.currentTime = seconds;
    },
    get duration() {
      return video.duration;
    },
    get playing() {
      return playing;
    },
    get status() {
      return status;
    },
    get muted() {
      return video.muted;
    },
    set muted(muted) {
      video.muted = muted;
    },
    get volume() {
      return video.volume;
    },
    set volume(volume) {
      video.volume = volume;
    },
    get playbackRate() {
      return video.playbackRate;
    },
    set playbackRate(rate) {
      video.playbackRate = rate;
    },
    get timeUpdateEventInterval() {
      return intervalSec;
    },
    set timeUpdateEventInterval(seconds) {
      intervalSec = seconds;
      clearInterval(timeUpdates);
      timeUpdates = seconds > 0 ? setInterval(tellTime, seconds * 1000) : undefined;
    },
    get audioTrack() {
      return stream?.audioTrack() ?? null;
    },
    set audioTrack(track) {
      stream?.selectAudio(track);
    },
    get subtitleTrack() {
      return stream?.textTrack() ?? null;
    },
    set subtitleTrack(track) {
      stream?.selectText(track);
    },
    get availableAudioTracks() {
      return stream?.audioTracks() ?? [];
    },
    get availableSubtitleTracks() {
      return stream?.textTracks() ?? [];
    },
    async replaceAsync(source) {
      close();
      opening = new AbortController();
      const { signal } = opening;
      change("loading");
      const known = metadataOf(video, signal);
      // A stream that can't be opened may fail before anybody waits for it.
      known.catch(() => {});
      const opened = await openStream(video, source, {
        onError: () => {
          if (signal.aborted) return;
          opening.abort(new Error("The stream can't be played."));
          change("error");
        },
        onAudioTracks: () => emit("availableAudioTracksChange"),
        onTextTracks: () => emit("availableSubtitleTracksChange"),
      });
      if (signal.aborted) opened.close();
      else stream = opened;
      await known;
      follow();
    },
    play() {
      return new Promise((resolve, reject) => {
        video.play().then(
          () => resolve(),
          (error) => (error?.name === "NotAllowedError" ? reject(error) : resolve()),
        );
        // A browser refuses at once; beyond that, nobody has to wait for the first picture.
        setTimeout(resolve);
      });
    },
    pause() {
      video.pause();
    },
    release() {
      close();
      clearInterval(timeUpdates);
      video.remove();
    },
    setMaxHeight(pixels) {
      stream?.setMaxHeight(pixels);
    },
    addListener(name, listener) {
      listeners[name].add(listener);
      return { remove: () => void listeners[name].delete(listener) };
    },
  };
}
