export { channelInfo, titleInfo } from "vyx-common/models/playback";
export * from "./playback-tracking";
export * from "./tracked-engine";
