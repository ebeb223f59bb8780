export * from "./consent";
export * from "./consent-store";
export * from "./consent-viewer";
export * from "./gate-analytics";
export * from "./held-consent";
