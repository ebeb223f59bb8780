import { localFirst } from "../../app/local-first/local-first";
import { serviceTimers } from "../../app/service-timers";
import { createTitlePlaces, type TitlePlaces, type TitlePlacesOptions } from "./create-title-places";

/** The current viewer's places, for a player that was opened like this. */
export const titlePlaces = ({
  startSec,
  isDue,
}: Pick<TitlePlacesOptions, "startSec" | "isDue">): TitlePlaces =>
  createTitlePlaces({ startSec, isDue, store: localFirst, timers: serviceTimers });
