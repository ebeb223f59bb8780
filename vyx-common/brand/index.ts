export type { Brand, BrandEnvironment, BrandEnvironmentName, BrandProfile } from "./brand-profile";
export * from "./css-variables";
export * from "./installed-brand";
export * from "./strings";
export * from "./tokens";
