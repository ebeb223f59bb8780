export * from "./banner-state";
export * from "./online-reporting";
export * from "./online-views";
export { RECOVERY_RELOAD_GAP_MS } from "./recovery-reloads";
