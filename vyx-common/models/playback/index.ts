export * from "./break-road";
export * from "./busy-state";
export * from "./chapter-segments";
export * from "./chrome-settings";
export * from "./chrome-texts";
export * from "./chrome-times";
export * from "./end-state";
export { descriptorOf, type HeldStartOptions, heldStart, type PlaybackStart } from "./held-start";
export * from "./live-badge";
export * from "./local-ads";
export * from "./next-card";
export { createNextCountdown } from "./next-countdown";
export * from "./play-failure";
export * from "./play-item";
export * from "./playback-descriptor";
export {
  createStreamSession,
  type PlaybackProgress,
  type PlaybackSessionOptions,
  type SessionRequest,
} from "./playback-session";
export * from "./playback-snapshot";
export * from "./playback-tracker";
export * from "./player-engine";
export * from "./player-keys";
export * from "./player-model";
export type { ClientAds, ClientAdsRequest, PlayerModelOptions, StartOptions } from "./player-model-options";
export * from "./progress-saved";
export * from "./request-stream";
export * from "./screen-guard";
export * from "./session-rules";
export * from "./stall-watch";
export * from "./start-check";
export * from "./start-playback";
export * from "./start-position";
export * from "./stream-grant";
export * from "./track-choice";
export * from "./track-prefs";
