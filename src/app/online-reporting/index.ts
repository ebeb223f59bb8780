export * from "./banner-state";
export { RECOVERY_RELOAD_GAP_MS } from "./create-online-reporting";
export * from "./online-reporting";
export * from "./online-views";
