import type { StoragePort } from "../../ports";
import { createQueue } from "../../values";
import type { TrackChoice } from "./track-choice";

export interface TrackPrefs {
  load(profileId: string | null | undefined): Promise<TrackChoice | undefined>;
  /** A member that is given without a value is forgotten. */
  save(profileId: string | null | undefined, part: TrackChoice): Promise<void>;
}

export const trackPrefsKey = (profileId: string): string => `player.tracks.${profileId}`;

function choiceFrom(json: string): TrackChoice {
  const { audio, text } = JSON.parse(json);
  return {
    ...(typeof audio === "string" && { audio }),
    ...((typeof text === "string" || text === null) && { text }),
  };
}

/** Remembers each profile's tracks on this device. */
export function createTrackPrefs(storage: StoragePort): TrackPrefs {
  const enqueue = createQueue();

  async function load(profileId: string | null | undefined) {
    if (!profileId) return undefined;
    try {
      const json = await storage.get(trackPrefsKey(profileId));
      return json ? choiceFrom(json) : undefined;
    } catch {
      return undefined;
    }
  }

  async function merge(profileId: string, part: TrackChoice) {
    const choice = { ...(await load(profileId)), ...part };
    try {
      await storage.set(trackPrefsKey(profileId), JSON.stringify(choice));
    } catch {
      // The next title starts with the choice from before.
    }
  }

  return {
    load,
    save(profileId, part) {
      return profileId ? enqueue(() => merge(profileId, part)) : Promise.resolve();
    },
  };
}
