import type { PlaybackStartContext } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { appPlaybackAds } from "./playback-ads";

/** The starts at the service, with what it has to know for the ads. */
export const serviceStarts: PlaybackStartContext["api"] = {
  startPlayback: (titleId) => apiClient.startPlayback(titleId, appPlaybackAds()),
  startLivePlayback: (channelId, slotId) => apiClient.startLivePlayback(channelId, slotId, appPlaybackAds()),
};
