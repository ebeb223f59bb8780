/** Where playback is to begin; without seconds, where the service remembers. */
export interface StartPlace {
  sec?: number;
  /** Kept from an earlier time, not where the viewer was a moment ago. */
  stored: boolean;
}
