/*
 * Maps a programme's state at a moment to the key of its text; a reminder only matters before the
 * start, and catch-up only after the end.
 */
import type { TextKey } from "../../brand";
import type { Programme } from "../content";
import { onCatchUp, stateAt } from "./programme-state";

/** The text for what a programme is to a viewer. */
export function stateWordKey(programme: Programme, nowMs: number, reminded: boolean): TextKey {
  switch (stateAt(programme, nowMs)) {
    case "later":
      return reminded ? "live.stateReminder" : "live.stateLater";
    case "now":
      return "live.stateNow";
    case "past":
      return onCatchUp(programme, nowMs) ? "live.stateCatchUp" : "live.statePast";
  }
}
