export * from "./local-first-store";
export * from "./local-model";
export * from "./outbox";
export * from "./sync-records";
