import type { Programme } from "../content";
import { onCatchUp, stateAt } from "./programme-state";

/** What a viewer can do with a programme. */
export type DetailAction =
  | { kind: "watch"; startOver: boolean }
  | { kind: "catchup" }
  | { kind: "remind"; set: boolean }
  | { kind: "none" };

export function detailAction(
  programme: Programme,
  nowMs: number,
  reminded: boolean,
  remindersOn: boolean,
  startOverOn = true,
): DetailAction {
  switch (stateAt(programme, nowMs)) {
    case "now":
      return { kind: "watch", startOver: startOverOn && programme.startOverAllowed };
    case "past":
      return { kind: onCatchUp(programme, nowMs) ? "catchup" : "none" };
    case "later":
      return remindersOn ? { kind: "remind", set: reminded } : { kind: "none" };
  }
}
