export type LiveFocusTarget =
  | { target: "watch" | "startOver" | "guideRetry" }
  | { target: "onNowRow" | "dayChip" | "reminderRemove"; index: number }
  | { target: "guideBlock"; row: number; col: number };

/** The part of a test id after the target's name. */
export function liveFocusIndex(focus: LiveFocusTarget): number | string | undefined {
  if ("index" in focus) return focus.index;
  return "row" in focus ? `${focus.row}.${focus.col}` : undefined;
}

export function liveFocusKey(focus: LiveFocusTarget): string {
  const index = liveFocusIndex(focus);
  return index === undefined ? focus.target : `${focus.target}.${index}`;
}
