import type { PlaybackStartContext } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { appPlaybackAds } from "./playback-ads";

/** Starts playback at the service, with the ad parameters of this device. */
export const serviceStarts: PlaybackStartContext["api"] = {
  startPlayback: (titleId) => apiClient.startPlayback(titleId, appPlaybackAds()),
  startLivePlayback: (channelId, slotId) => apiClient.startLivePlayback(channelId, slotId, appPlaybackAds()),
};
