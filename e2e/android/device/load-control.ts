/** Of a film of 5 Mbit/s. */
const BYTES_PER_SEC = 625_000;
export const SEGMENT_SEC = 6;
/** What Android allows for picture and sound unless it is told otherwise. */
const DEFAULT_MAX_BYTES = 2200 * 65_536;

export interface BufferOptions {
  preferredForwardBufferDuration?: number;
  maxBufferBytes?: number;
  prioritizeTimeOverSizeThreshold?: boolean;
}

/** Whether a track of which `aheadSec` are there is fetched on, while the player holds `heldSec` of the film. */
function continuesLoading(aheadSec: number, heldSec: number, options: BufferOptions): boolean {
  const {
    preferredForwardBufferDuration = 50,
    maxBufferBytes,
    prioritizeTimeOverSizeThreshold = false,
  } = options;
  const isFull = heldSec * BYTES_PER_SEC >= (maxBufferBytes || DEFAULT_MAX_BYTES);
  return aheadSec < preferredForwardBufferDuration && (prioritizeTimeOverSizeThreshold || !isFull);
}

/** How far ahead of the picture a film is fetched. */
export function fullBufferSec(options: BufferOptions): number {
  let sec = 0;
  while (continuesLoading(sec, sec, options)) sec += SEGMENT_SEC;
  return sec;
}

/** Whether a full buffer has room for another language, of which nothing is there. */
export const hasRoomForTrack = (options: BufferOptions): boolean =>
  continuesLoading(0, fullBufferSec(options), options);
