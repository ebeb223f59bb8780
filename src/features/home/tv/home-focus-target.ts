/** An element of the TV home that can have focus. Rows count from 0, as do the items of a row. */
export type HomeFocusTarget =
  | { target: "heroPlay" | "heroMyList" | "heroSecondary" | "livePill" | "filterAll" | "retry" }
  | { target: "railItem" | "chip"; row: number; col: number }
  | { target: "rowState"; row: number };

/** Tells one element from others of its kind; also its index in test ids. */
export function focusIndex(target: HomeFocusTarget): string | number | undefined {
  if ("col" in target) return `${target.row}.${target.col}`;
  return "row" in target ? target.row : undefined;
}

export const focusKey = (target: HomeFocusTarget): string => `${target.target}:${focusIndex(target) ?? ""}`;

export const sameFocus = (
  one: HomeFocusTarget | null | undefined,
  other: HomeFocusTarget | null | undefined,
): boolean => Boolean(one && other && focusKey(one) === focusKey(other));

export const colOf = (target: HomeFocusTarget): number => ("col" in target ? target.col : 0);
