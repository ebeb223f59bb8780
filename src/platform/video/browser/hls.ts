import Hls, { type ErrorDetails, ErrorTypes, Events, type MediaPlaylist } from "hls.js";
import type { VideoTrack } from "../video-player-port";
import { createOutage } from "./outage";
import { SegmentLoader, segmentWorker } from "./segment-loader";
import type { BrowserStream, BrowserStreamEvents } from "./stream";

const trackOf = ({ lang, name }: MediaPlaylist, index: number): VideoTrack => ({
  id: String(index),
  language: lang,
  label: name,
});

const indexOf = (track: VideoTrack | null) => (track?.id === undefined ? -1 : Number(track.id));

/** Lengths are seconds: a film must neither fill the memory nor be fetched at one go while its viewer uses the remote. */
const SETTINGS = {
  liveDurationInfinity: true,
  maxMaxBufferLength: 30,
  backBufferLength: 60,
  startFragPrefetch: true,
  fLoader: SegmentLoader,
};

const RELOAD_AFTER_MS = 1000;

/** Starts what fetches the segments, so that the first one needn't wait for it. */
export const prepareHls = (): void => void segmentWorker();

/** Opens an HLS stream, which browsers don't play by themselves. */
export function openHls(video: HTMLVideoElement, url: string, events: BrowserStreamEvents): BrowserStream {
  const isLive = () => hls.latestLevelDetails?.live === true;
  const { errorRetry, ...loading } = Hls.DefaultConfig.fragLoadPolicy.default;
  const hls: Hls = new Hls({
    ...SETTINGS,
    fragLoadPolicy: {
      default: {
        ...loading,
        errorRetry: errorRetry && {
          ...errorRetry,
          // A channel whose missing segments are given up at once would stand still behind them for good.
          shouldRetry: (_, count, __, response, isRetried) =>
            isRetried || (response?.code === 404 && isLive() && count < errorRetry.maxNumRetry),
        },
      },
    },
  });
  const outageFailed = createOutage();
  let hasRecovered = false;
  let reload: ReturnType<typeof setTimeout> | undefined;

  /** The library has waited long for what timed out. */
  const mayPass = (type: ErrorTypes, details: ErrorDetails) =>
    type === ErrorTypes.NETWORK_ERROR && isLive() && !details.endsWith("TimeOut");

  hls.on(Events.AUDIO_TRACKS_UPDATED, events.onAudioTracks);
  hls.on(Events.SUBTITLE_TRACKS_UPDATED, events.onTextTracks);
  hls.on(Events.ERROR, (_, { fatal, type, details }) => {
    if (!fatal) return;
    if (type === ErrorTypes.MEDIA_ERROR && !hasRecovered) {
      hasRecovered = true;
      hls.recoverMediaError();
    } else if (mayPass(type, details) && outageFailed(performance.now())) {
      reload = setTimeout(() => hls.startLoad(), RELOAD_AFTER_MS);
    } else events.onError();
  });
  hls.loadSource(url);
  // Subtitles are off until somebody chooses them, whatever the stream suggests.
  hls.subtitleTrack = -1;
  // The surface draws them.
  hls.subtitleDisplay = false;
  hls.attachMedia(video);

  return {
    beginsAt: () => hls.liveSyncPosition ?? 0,
    audioTracks: () => hls.audioTracks.map(trackOf),
    audioTrack: () => hls.audioTracks.map(trackOf)[hls.audioTrack] ?? null,
    selectAudio(track) {
      if (track) hls.audioTrack = indexOf(track);
    },
    textTracks: () => hls.subtitleTracks.map(trackOf),
    textTrack: () => hls.subtitleTracks.map(trackOf)[hls.subtitleTrack] ?? null,
    selectText(track) {
      hls.subtitleTrack = indexOf(track);
    },
    setMaxHeight(pixels) {
      const fitting = hls.levels.filter(({ height }) => pixels === null || height <= pixels).length;
      hls.autoLevelCapping = pixels === null ? -1 : Math.max(0, fitting - 1);
    },
    close() {
      clearTimeout(reload);
      hls.destroy();
    },
  };
}
