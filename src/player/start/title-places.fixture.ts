import type { KeptPlace } from "vyx-common/models/local-first";
import { createTitlePlaces } from "./create-title-places";

interface Device {
  startSec?: number;
  now(): number;
  /** Position stored on the device. */
  place?(): KeptPlace | undefined;
}

/** The places of a device that knows all that the service knows. */
export const placesOf = ({ startSec, now, place = () => undefined }: Device) =>
  createTitlePlaces({
    startSec,
    store: () => ({
      loaded: async () => {},
      place,
      hasUnsentPlace: () => false,
      followPlaces: () => () => true,
      refresh: async () => true,
    }),
    timers: { now, after: () => () => {} },
  });
