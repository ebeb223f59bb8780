import type { VideoSource } from "./video-player-port";

const FILE = /\.(mp4|m4v|mov|webm)$/i;

/** What a player must know of a stream before it opens it. Everything that isn't a plain file is HLS. */
export function videoSource(url: string, mimeType = ""): VideoSource {
  const path = url.split(/[?#]/, 1)[0] ?? "";
  const isFile = mimeType ? !/mpegurl/i.test(mimeType) : FILE.test(path);
  return { uri: url, contentType: isFile ? "progressive" : "hls" };
}
