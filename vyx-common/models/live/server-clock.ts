/** The service's time now, from its time in a response and when that arrived. It never runs backwards. */
export function serverClock(serverNow: string, receivedAtMs: number, nowMs: number): number {
  const answered = Date.parse(serverNow);
  return Number.isNaN(answered) ? nowMs : answered + Math.max(0, nowMs - receivedAtMs);
}
