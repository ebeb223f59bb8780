import type { VideoSource } from "./video-player-port";

const FILE = /\.(mp4|m4v|mov|webm)$/i;

function contentTypeOf(path: string, mimeType: string): VideoSource["contentType"] {
  if (/dash\+xml/i.test(mimeType) || (!mimeType && /\.mpd$/i.test(path))) return "dash";
  const isFile = mimeType ? !/mpegurl/i.test(mimeType) : FILE.test(path);
  return isFile ? "progressive" : "hls";
}

/** What a player must know of a stream before it opens it. Everything that doesn't say otherwise is HLS. */
export const videoSource = (url: string, mimeType = ""): VideoSource => ({
  uri: url,
  contentType: contentTypeOf(url.split(/[?#]/, 1)[0] ?? "", mimeType),
});
