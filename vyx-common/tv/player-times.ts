import { ltrIsolate } from "../models/sign-in";

const twoDigits = (value: number) => String(value).padStart(2, "0");

/** "4:05", from an hour up "1:04:05". It reads the same among Arabic text. */
export function clockText(seconds: number): string {
  const total = Math.floor(Math.max(0, seconds));
  const hours = Math.floor(total / 3600);
  const minutes = Math.floor(total / 60) % 60;
  const inHour = `${hours > 0 ? twoDigits(minutes) : minutes}:${twoDigits(total % 60)}`;
  return ltrIsolate(hours > 0 ? `${hours}:${inHour}` : inHour);
}

export const splitTimecodes = (
  current: number,
  duration?: number,
): { current: string; duration?: string } => ({
  current: clockText(current),
  ...(duration !== undefined && { duration: clockText(duration) }),
});
