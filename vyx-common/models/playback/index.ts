export {
  createStreamSession,
  type PlaybackProgress,
  type PlaybackSessionOptions,
  type SessionRequest,
} from "../../unused/player-model/playback-session";
export * from "../../unused/player-model/player-keys";
export * from "../../unused/player-model/player-model";
export type { PlayerModelOptions, StartOptions } from "../../unused/player-model/player-model-options";
export * from "../../unused/stream-grants/request-stream";
export * from "../../unused/stream-grants/stream-grant";
export { noAnswer } from "../service";
export * from "./controls/chapter-segments";
export * from "./controls/chrome-settings";
export * from "./controls/chrome-texts";
export * from "./controls/chrome-times";
export * from "./controls/live-badge";
export * from "./controls/next-card";
export { createNextCountdown } from "./controls/next-countdown";
export * from "./controls/track-choice";
export * from "./controls/track-prefs";
export * from "./place/channel-place";
export * from "./place/newest-place";
export * from "./playback-descriptor";
export * from "./playback-snapshot";
export * from "./playback-tracker";
export * from "./player-engine";
export * from "./progress-saved";
export * from "./session-rules";
export { descriptorOf, type HeldStartOptions, heldStart, type PlaybackStart } from "./start/held-start";
export * from "./start/is-playable";
export * from "./start/local-ads";
export * from "./start/play-failure";
export * from "./start/play-item";
export * from "./start/start-playback";
export * from "./start/start-position";
export * from "./stream/ad-break-navigator";
export * from "./stream/busy-state";
export * from "./stream/end-state";
export * from "./stream/renewal-limit";
export * from "./stream/screen-guard";
export * from "./stream/stall-watch";
export * from "./stream/start-check";
