/*
 * Reads the match list from the service and changes the entry at index 0, with ready-made changes
 * for a live and a finished match.
 */
import type { MatchItem } from "vyx-common/models/service";
import { ids } from "../../content/ids";
import type { ServiceControls } from "../service";

export const ON_AIR = { status: "live", clock: "45′", titleId: "mtv_one" } as const;
export const REPLAY = { status: "full-time", titleId: ids.title("last-dhow") } as const;

/** Changes the first match of the tournament, and returns its id. */
export async function changeFirstMatch(service: ServiceControls, change: Partial<MatchItem>) {
  const { matches } = await (await fetch(`${service.apiUrl}/v1/matches`)).json();
  // An empty list makes this destructuring throw before a change is sent.
  const { matchId } = matches[0];
  await service.change({ matches: { [matchId]: change } });
  return matchId;
}
