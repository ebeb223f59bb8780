import { expect, it } from "vitest";
import { videoSource } from "./video-player-source";

it.each([
  ["https://a.example/film/master.m3u8?token=a.mp4", "", "hls"],
  ["https://a.example/film", "", "hls"],
  ["https://a.example/film/manifest.MPD?token=1", "", "dash"],
  ["https://a.example/ad.mp4#t=1", "", "progressive"],
  ["https://a.example/ad", "video/mp4", "progressive"],
  ["https://a.example/ad.mp4", "application/x-mpegURL", "hls"],
  ["https://a.example/ad", "application/dash+xml", "dash"],
])("opens %s (%s) as %s", (url, mimeType, contentType) => {
  expect(videoSource(url, mimeType)).toEqual({ uri: url, contentType });
});
