export type { PendingProgressEntry } from "./create-pending-progress";
export { type LocalProgressTarget, saveLocal } from "./save-local";
export * from "./sessions";
export type { RunningSession, StreamSessionOptions } from "./stream-session";
export * from "./use-stream-session";
