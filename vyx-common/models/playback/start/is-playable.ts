import type { PlaybackDescriptor } from "../playback-descriptor";

/** Whether a response holds a stream, and a session to play it in. One out of the held release needs none. */
export const isPlayable = (
  { streamUrl, sessionId, heartbeatSec }: PlaybackDescriptor,
  isReleased: boolean,
): boolean => streamUrl !== "" && (sessionId !== "" || isReleased) && heartbeatSec > 0;
