import type { Timers } from "vyx-common/models/ports";
import { serviceNow } from "../api/client";
import { timers } from "../platform/timers";

/** Timers with the service's clock, by which places and changes are compared across devices. */
export const serviceTimers: Timers = { ...timers, now: serviceNow };
