import { noAnswer } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";

/** Signed out, timed out, too many requests: the same position may be taken another time. */
const MAY_MEND = [401, 408, 429];

/** Whether a position that wasn't taken must be kept. */
export const worthKeeping = (error: unknown): boolean =>
  noAnswer(error) || (error instanceof ApiError && MAY_MEND.includes(error.status));

/** Whether the service no longer knows a session, as after a restart. */
export const isForgotten = (error: unknown): boolean => error instanceof ApiError && error.status === 404;
