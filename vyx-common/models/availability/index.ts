export * from "./availability";
export * from "./capabilities";
export * from "./feature-state";
export type { CapabilityStatuses } from "./service-health";
