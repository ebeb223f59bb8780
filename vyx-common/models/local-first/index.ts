export { createLocalFirstStore, type LocalFirstOptions } from "./create-local-first-store";
export type { TitleRule } from "./guest-merge";
export type { TitleMarks } from "./local-changes";
export * from "./local-first-store";
export {
  emptyModel,
  GUEST,
  type LocalModel,
  type Mark,
  type MarkKind,
  type Position,
  type Progress,
  SET_KINDS,
} from "./local-model";
export {
  appendChange,
  type ChangeKind,
  holdToCap,
  type Outbox,
  type OutboxItem,
  type QueueRules,
} from "./outbox";
export { reapply } from "./service-state";
export { loadModel, loadOutbox, modelStorageKey, outboxStorageKey, saveOutbox } from "./stored-owners";
export { SYNC_BATCH_CEILING } from "./sync-pass";
export {
  chunkKeys,
  SYNC_RESULTS_QUERY_MAX,
  type SyncChange,
  type SyncResult,
  type SyncStateEntry,
  toChange,
} from "./sync-records";
