export { modernHeroHeight } from "./phone/modern-hero-model";
