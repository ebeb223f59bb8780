export * from "./availability";
export * from "./capabilities";
export * from "./feature-state";
export { type CapabilityStatuses, isServed } from "./service-health";
