import type { ServiceControls } from "./service";

/** Lets a channel's programme be on for so many seconds, with twice as many to come. Returns the rule that does so. */
export async function programmeOnFor(sec: number, channelId: string, service: ServiceControls) {
  const path = `/v1/playback/live/${channelId}`;
  const response = await (await fetch(`${service.apiUrl}${path}`)).json();
  const inSec = (later: number) => new Date(Date.now() + later * 1000).toISOString();
  const onNow = { ...response.onNow, start: inSec(-sec), end: inSec(2 * sec) };
  const body = { ...response, onNow, startOverAllowed: true, liveEdgeOffsetSec: sec };
  const rule = { path, status: 200, body };
  await service.answer(rule);
  return rule;
}
