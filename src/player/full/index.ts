export * from "./chrome-places";
export * from "./chrome-rules";
