import { localFirst } from "../../app/local-first/local-first";
import { timers } from "../../platform/timers";
import { createTitlePlaces, type TitlePlaces } from "./create-title-places";

/** The places of whoever is watching, for a player that may have been told where to start. */
export const titlePlaces = (startSec?: number): TitlePlaces =>
  createTitlePlaces({ startSec, store: localFirst, timers });
