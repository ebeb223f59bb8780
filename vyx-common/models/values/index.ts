export * from "./clamp";
export * from "./is-record";
export * from "./value-rules";
