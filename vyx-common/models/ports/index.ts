export * from "./listeners";
export * from "./ports";
