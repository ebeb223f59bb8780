/** An event that a player reported to the ad server. */
export interface Beacon {
  at: string;
  ad: string;
  event: string;
  /** Error code. */
  code?: string;
}

export function createBeaconLog() {
  let beacons: Beacon[] = [];
  return {
    add(beacon: Beacon) {
      beacons.push(beacon);
    },
    list: (): readonly Beacon[] => beacons,
    clear() {
      beacons = [];
    },
  };
}

export type BeaconLog = ReturnType<typeof createBeaconLog>;
