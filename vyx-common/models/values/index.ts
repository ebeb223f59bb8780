export * from "./clamp";
export * from "./create-queue";
export * from "./entry-of";
export * from "./is-record";
export * from "./value-rules";
