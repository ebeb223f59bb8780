export * from "./auth-stage";
export * from "./session-change";
export * from "./session-state";
