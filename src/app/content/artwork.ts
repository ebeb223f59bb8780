export * from "./artwork-cache";
export * from "./artwork-image";
export * from "./artwork-sources";
export * from "./artwork-store";
