export { holderOf, noAnswer, type StartOrHeldResult } from "./create-held-answers";
export * from "./held-answers";
export * from "./playback-ads";
export * from "./start-title";
