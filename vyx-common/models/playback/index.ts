export * from "./player-engine";
