export * from "./clamp";
export * from "./is-record";
