import { isPlayable, type PlaybackDescriptor } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";
import { endSession } from "../session";
import { fromRelease, startTitle } from "../start";

/** Starts a title. A response without a stream counts as none. */
export async function startPlayable(titleId: string, signedIn: boolean): Promise<PlaybackDescriptor> {
  const descriptor = await startTitle(titleId, signedIn);
  if (isPlayable(descriptor, fromRelease(descriptor))) return descriptor;
  await endSession(descriptor.sessionId);
  throw new ApiError(0, "NO_STREAM");
}
