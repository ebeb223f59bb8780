import { createTrackPrefs, type TrackPrefs, trackPrefsKey } from "vyx-common/models/playback";
import { createStorage } from "../../platform/storage/storage";

let prefs: TrackPrefs | undefined;

function appPrefs(): TrackPrefs {
  prefs ??= createTrackPrefs(createStorage());
  return prefs;
}

export const loadTrackChoice: TrackPrefs["load"] = (profileId) => appPrefs().load(profileId);
export const saveTrackChoice: TrackPrefs["save"] = (profileId, part) => appPrefs().save(profileId, part);
export const forgetTrackChoice = (profileId: string): Promise<void> =>
  createStorage()
    .remove(trackPrefsKey(profileId))
    .catch(() => {});
