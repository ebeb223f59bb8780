export * from "../../app/session/use-profile-policy";
export * from "../../nav/app-cards";
export * from "../../nav/app-target";
export * from "./app-blocks";
export * from "./home-kind";
export { modernHeroHeight } from "./phone/modern-hero-model";
