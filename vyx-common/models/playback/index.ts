export * from "./live-badge";
export * from "./playback-descriptor";
export * from "./player-engine";
