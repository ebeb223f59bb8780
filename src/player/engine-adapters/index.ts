export * from "./choose-player-engine";
export * from "./client-platform";
export * from "./native-adapter";
export * from "./player-surface";
export * from "./standard-adapter";
export * from "./use-player-engine";
