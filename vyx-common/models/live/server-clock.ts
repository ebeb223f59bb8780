/** The service's time now, from its time in a response and when that arrived. It never runs backwards. */
export function serverClock(serverNow: string, receivedAtMs: number, nowMs: number): number {
  const serverMs = Date.parse(serverNow);
  return Number.isNaN(serverMs) ? nowMs : serverMs + Math.max(0, nowMs - receivedAtMs);
}
