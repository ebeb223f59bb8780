export { holderOf, noAnswer, type StartOrHeldResult } from "./create-held-streams";
export * from "./held-streams";
export * from "./playback-ads";
export * from "./start-title";
