const CLOCK = /^(\d{1,3}):([0-5]\d):([0-5]\d(?:\.\d{1,3})?)$/;
const PERCENT = /^(\d{1,3}(?:\.\d+)?)\s*%$/;

/** Seconds of "hh:mm:ss" or "hh:mm:ss.mmm"; null for any other text. */
export function clockValue(text: string): number | null {
  const [match, hours, minutes, seconds] = CLOCK.exec(text.trim()) ?? [];
  return match ? Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds) : null;
}

/** From 0 to 100; null for any other text. */
export function percentValue(text: string): number | null {
  const [match, number] = PERCENT.exec(text.trim()) ?? [];
  return match && Number(number) <= 100 ? Number(number) : null;
}
