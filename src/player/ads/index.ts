export * from "./ad-overlay";
export * from "./ad-rules";
export * from "./preroll-cap";
export * from "./screen-csai";
export * from "./use-playback-ad-rules";
