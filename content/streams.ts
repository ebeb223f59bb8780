/** A stream of the local media server. `sec` is its length; a live stream has no end and leaves it out. */
export type Stream = { sec?: number; live?: true; audio: number; subtitles: number };

export const MEDIA_ORIGIN = "http://localhost:5190";

const films = {
  "last-dhow": { sec: 118 * 60, audio: 1, subtitles: 2 },
  "ninety-floors": { sec: 104 * 60, audio: 1, subtitles: 2 },
  lighthouse: { sec: 97 * 60, audio: 1, subtitles: 2 },
  "falconers-debt": { sec: 112 * 60, audio: 1, subtitles: 2 },
  "glass-oasis": { sec: 116 * 60, audio: 1, subtitles: 2 },
  "minister-of-nothing": { sec: 92 * 60, audio: 1, subtitles: 2 },
  "thirteenth-courtyard": { sec: 101 * 60, audio: 1, subtitles: 2 },
  "smoke-over-creek": { sec: 109 * 60, audio: 1, subtitles: 2 },
  shamal: { sec: 88 * 60, audio: 2, subtitles: 2 },
  "lantern-fish": { sec: 84 * 60, audio: 1, subtitles: 2 },
  offside: { sec: 95 * 60, audio: 1, subtitles: 2 },
  "eleven-minutes": { sec: 11 * 60, audio: 1, subtitles: 2 },
  "tea-radio": { sec: 14 * 60, audio: 1, subtitles: 2 },
  "paper-camels": { sec: 10 * 60, audio: 1, subtitles: 2 },
  "one-more": { sec: 18 * 60, audio: 1, subtitles: 2 },
  "feature-90": { sec: 90 * 60, audio: 2, subtitles: 2 },
  "feature-105": { sec: 105 * 60, audio: 2, subtitles: 2 },
  "feature-120": { sec: 120 * 60, audio: 2, subtitles: 2 },
} satisfies Record<string, Stream>;

const episodes = {
  "episode-25": { sec: 1500, audio: 1, subtitles: 2 },
  "pearl-1": { sec: 2700, audio: 2, subtitles: 2 },
  "pearl-2": { sec: 2760, audio: 2, subtitles: 2 },
  "pearl-3": { sec: 2820, audio: 2, subtitles: 2 },
  "pearl-4": { sec: 2880, audio: 2, subtitles: 2 },
  "pearl-5": { sec: 2940, audio: 2, subtitles: 2 },
  "pearl-6": { sec: 3000, audio: 2, subtitles: 2 },
  "pearl-7": { sec: 3060, audio: 2, subtitles: 2 },
  "pearl-8": { sec: 3120, audio: 2, subtitles: 2 },
} satisfies Record<string, Stream>;

const shorts = {
  "short-22": { sec: 22, audio: 1, subtitles: 0 },
  "short-31": { sec: 31, audio: 1, subtitles: 0 },
  "short-44": { sec: 44, audio: 1, subtitles: 0 },
  "short-58": { sec: 58, audio: 1, subtitles: 0 },
} satisfies Record<string, Stream>;

const channels = {
  "live-news": { live: true, audio: 1, subtitles: 0 },
  "live-sport": { live: true, audio: 2, subtitles: 0 },
  "live-studio": { live: true, audio: 1, subtitles: 0 },
  "live-cinema": { live: true, audio: 2, subtitles: 1 },
  "live-kids": { live: true, audio: 2, subtitles: 0 },
} satisfies Record<string, Stream>;

/** Every stream that the catalogue plays, by the folder in which the media server keeps it. */
export const STREAMS = { ...films, ...episodes, ...shorts, ...channels };
export type StreamId = keyof typeof STREAMS;

export const streamUrl = (id: StreamId) => `${MEDIA_ORIGIN}/media/${id}/main.m3u8`;

/** A release with its streams on another host. Its pictures stay, for it may name them by https or "localhost" only. */
export const withStreamsAt = (hostname: string, release: string) =>
  release.replace(/localhost(?=[^"]*\.m3u8")/g, hostname);
