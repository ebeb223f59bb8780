export * from "./clamp";
export * from "./create-queue";
export * from "./is-record";
export * from "./value-rules";
