import type { JsonRecord } from "vyx-common/models/values";
import { merged } from "./merge";

/** What tests and developers change while the service runs. */
export interface Conditions {
  /** Merged over the ad plan of playbacks that take ads. */
  ads: JsonRecord;
  capabilities: Record<string, "up" | "down">;
  /** Merged over the configuration document. */
  config: JsonRecord;
  /** While null, the content release's own number. */
  contentVersion: number | null;
  /** The moment that screens, live channels, guide and matches show. While null, the present. */
  guideNow: string | null;
  /** Merged over the response of "/live". */
  live: JsonRecord;
  /** By match id: merged over that match, or added as one. */
  matches: Record<string, JsonRecord>;
  accessTokenSec: number;
  resendSeconds: number;
  heartbeatSec: number;
}

const STARTING_CONDITIONS: Conditions = {
  ads: {},
  capabilities: {
    signIn: "up",
    account: "up",
    playbackStart: "up",
    search: "up",
    sync: "up",
    purchase: "up",
    liveState: "up",
    content: "up",
  },
  config: {},
  contentVersion: null,
  guideNow: null,
  live: {},
  matches: {},
  accessTokenSec: 900,
  resendSeconds: 30,
  heartbeatSec: 10,
};

export function createConditions() {
  let current = STARTING_CONDITIONS;
  return {
    get current() {
      return current;
    },
    /** Members that no condition has are refused, so that a misspelt one doesn't pass unseen. */
    patch(patch: JsonRecord): string | null {
      const unknown = Object.keys(patch).find((name) => !(name in STARTING_CONDITIONS));
      if (unknown) return `No such state: ${unknown}`;
      current = merged(current, patch);
      return null;
    },
  };
}

export type ConditionsHolder = ReturnType<typeof createConditions>;
