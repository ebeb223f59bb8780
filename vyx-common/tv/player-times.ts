import { ltrIsolate } from "../i18n";
import { clock } from "../models/playback";

/** It reads the same among Arabic text. */
export const clockText = (seconds: number): string => ltrIsolate(clock(seconds));

export const splitTimecodes = (
  current: number,
  duration?: number,
): { current: string; duration?: string } => ({
  current: clockText(current),
  ...(duration !== undefined && { duration: clockText(duration) }),
});
