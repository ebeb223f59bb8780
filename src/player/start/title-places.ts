import { serviceNow } from "../../api/client";
import { localFirst } from "../../app/local-first/local-first";
import { timers } from "../../platform/timers";
import { createTitlePlaces, type TitlePlaces } from "./create-title-places";

/** The current viewer's places, for a player that may have a start position of its own. */
export const titlePlaces = (startSec?: number): TitlePlaces =>
  createTitlePlaces({ startSec, store: localFirst, timers: { ...timers, now: serviceNow } });
