export * from "./auth-stage";
export { SESSION_PROFILE_KEY, SESSION_REFRESH_KEY } from "./held-session";
export { decodeBase64Url, type SessionChange } from "./session-change";
export * from "./session-state";
export * from "./token-session";
