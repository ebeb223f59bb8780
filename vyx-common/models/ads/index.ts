export * from "./ad-state";
export * from "./break-timeline";
