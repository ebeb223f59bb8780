export { descriptorOf, type HeldStartOptions, heldStart, type PlaybackStart } from "./held-start";
export * from "./live-badge";
export * from "./local-ads";
export * from "./play-item";
export * from "./playback-descriptor";
export * from "./player-engine";
export * from "./progress-saved";
export * from "./session-rules";
export * from "./start-playback";
