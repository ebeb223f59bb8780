export * from "./app-blocks";
export * from "./app-cards";
export * from "./app-target";
export * from "./home-kind";
export { modernHeroHeight } from "./phone/modern-hero-model";
export * from "./use-profile-policy";
