export * from "../unused/brand/css-variables";
export type { Brand, BrandEnvironment, BrandEnvironmentName, BrandProfile } from "./brand-profile";
export * from "./installed-brand";
export * from "./strings";
export * from "./tokens";
