import * as streams from "vyx-common/models/playback";
import { defaultStreamDeps } from "./playback-deps";

export const requestStream = (
  titleId: string,
  deps: streams.StreamDeps = defaultStreamDeps,
  options?: { useHeld?: boolean },
): Promise<streams.GrantOutcome> => streams.requestStream(titleId, deps, options);
