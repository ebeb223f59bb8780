import type { TextKey } from "vyx-common/brand";
import { onCatchUp, type Programme, stateAt } from "vyx-common/models/live";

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
