import { clamp } from "vyx-common/models/values";
import { isRtl, moveAlong, type RemoteAction } from "vyx-common/tv";
import {
  cellAt,
  cellsIn,
  focusRows,
  type LiveFocusModel,
  type LiveFocusRow,
  startAnchor,
} from "./live-focus-model";
import { type LiveFocusTarget, liveFocusKey } from "./live-focus-target";

export interface LiveFocusState {
  focus: LiveFocusTarget;
  /** The moment of the guide, in ms, that moves up and down keep to. */
  anchor: number;
  onNowIndex?: number;
  /** The focused day chip, or the one from which focus entered the grid. */
  chipIndex?: number;
}

export type LiveBackStep = { kind: "nav" } | { kind: "now"; row: number; today: boolean };

export const towardNav = (direction: string): "focusLeft" | "focusRight" =>
  isRtl(direction) ? "focusRight" : "focusLeft";

function isRowOf(row: LiveFocusRow, focus: LiveFocusTarget): boolean {
  switch (focus.target) {
    case "watch":
    case "startOver":
      return row.kind === "featured";
    case "onNowRow":
      return row.kind === "onNow";
    case "dayChip":
      return row.kind === "chips";
    case "guideRetry":
      return row.kind === "guideRetry";
    case "guideBlock":
      return row.kind === "grid" && row.row === focus.row;
    case "reminderRemove":
      return row.kind === "reminder" && row.index === focus.index;
  }
}

type Entry = Pick<LiveFocusState, "anchor" | "onNowIndex" | "chipIndex">;

/** What takes focus in a row that is entered from above or below. */
function entryOf(model: LiveFocusModel, row: LiveFocusRow, from: Entry, fromBelow: boolean): LiveFocusTarget {
  switch (row.kind) {
    case "featured":
      return { target: "watch" };
    case "onNow":
      return { target: "onNowRow", index: clamp(from.onNowIndex ?? 0, 0, model.onNow - 1) };
    case "chips": {
      const index = (fromBelow ? from.chipIndex : undefined) ?? model.selectedChip;
      return { target: "dayChip", index: clamp(index, 0, model.chips - 1) };
    }
    case "guideRetry":
      return { target: "guideRetry" };
    case "grid":
      return { target: "guideBlock", row: row.row, col: cellAt(cellsIn(model, row.row), from.anchor) };
    case "reminder":
      return { target: "reminderRemove", index: row.index };
  }
}

/** Remembered from the chips into the grid and about in it, and forgotten anywhere else. */
export function chipAfter(previous: LiveFocusState | undefined, focus: LiveFocusTarget): number | undefined {
  if (focus.target === "dayChip") return focus.index;
  if (focus.target !== "guideBlock" || !previous) return undefined;
  return previous.focus.target === "dayChip" ? previous.focus.index : previous.chipIndex;
}

const withFocus = (
  state: LiveFocusState,
  focus: LiveFocusTarget,
  more: Partial<LiveFocusState> = {},
): LiveFocusState => ({ ...state, focus, ...more, chipIndex: chipAfter(state, focus) });

/** A row as the keys along it see it. */
function placeIn(model: LiveFocusModel, row: LiveFocusRow, focus: LiveFocusTarget) {
  switch (row.kind) {
    case "featured":
      return {
        length: row.items.length,
        index: focus.target === "startOver" ? 1 : 0,
        order: "reading",
      } as const;
    case "onNow":
      return { length: model.onNow, index: "index" in focus ? focus.index : 0, order: "reading" } as const;
    case "chips":
      return { length: model.chips, index: "index" in focus ? focus.index : 0, order: "reading" } as const;
    case "grid":
      // Time runs from left to right in every language.
      return {
        length: cellsIn(model, row.row).length,
        index: "col" in focus ? focus.col : 0,
        order: "ltr",
      } as const;
    default:
      return { length: 1, index: 0, order: "reading" } as const;
  }
}

function focusIn(
  model: LiveFocusModel,
  row: LiveFocusRow,
  state: LiveFocusState,
  index: number,
): LiveFocusState {
  switch (row.kind) {
    case "featured":
      return withFocus(state, { target: row.items[index] ?? "watch" });
    case "onNow":
      return withFocus(state, { target: "onNowRow", index }, { onNowIndex: index });
    case "chips":
      return withFocus(state, { target: "dayChip", index });
    case "grid": {
      const { start } = cellsIn(model, row.row)[index] ?? model.day;
      const anchor = clamp(start, model.day.start, model.day.end);
      return withFocus(state, { target: "guideBlock", row: row.row, col: index }, { anchor });
    }
    default:
      return state;
  }
}

/** Where a direction key leads: to another control, to the side navigation, or nowhere. */
export function moveLiveFocus(
  model: LiveFocusModel,
  state: LiveFocusState,
  action: RemoteAction,
  direction: string,
): LiveFocusState | "nav" | undefined {
  const rows = focusRows(model);
  const at = rows.findIndex((each) => isRowOf(each, state.focus));
  const row = rows[at];
  if (!row) return undefined;

  if (action === "focusUp" || action === "focusDown") {
    const isUp = action === "focusUp";
    const next = rows[at + (isUp ? -1 : 1)];
    return next && withFocus(state, entryOf(model, next, state, isUp));
  }

  if (action !== "focusLeft" && action !== "focusRight") return undefined;
  const { length, index, order } = placeIn(model, row, state.focus);
  const next = moveAlong(length, index, action, direction, order);
  if (next !== null) return focusIn(model, row, state, next);
  return action === towardNav(direction) ? "nav" : undefined;
}

/** The focus target on the other side of the details, between the day chips and the grid. */
export function liveBridgeTarget(
  model: LiveFocusModel,
  state: LiveFocusState,
  direction: string,
): LiveFocusTarget | undefined {
  const { target } = state.focus;
  const isChip = target === "dayChip";
  if (!isChip && target !== "guideBlock") return undefined;
  const next = moveLiveFocus(model, state, isChip ? "focusDown" : "focusUp", direction);
  if (!next || next === "nav") return undefined;
  return next.focus.target === (isChip ? "guideBlock" : "dayChip") ? next.focus : undefined;
}

/** Back leads to what is on now, and from there out of the screen. */
export function liveBack(model: LiveFocusModel, { focus }: LiveFocusState): LiveBackStep {
  if (focus.target !== "guideBlock") return { kind: "nav" };
  const { row, col } = focus;
  const { now } = model;
  if (now === undefined) return { kind: "now", row, today: false };
  return cellAt(cellsIn(model, row), now) === col ? { kind: "nav" } : { kind: "now", row, today: true };
}

/** Focus on what is on now, in this row of the guide or in the nearest that it still has. */
export function nowState(
  model: LiveFocusModel,
  row: number,
  state?: LiveFocusState,
): LiveFocusState | undefined {
  const { now, grid } = model;
  if (now === undefined || grid.length === 0) return undefined;
  const nearest = clamp(row, 0, grid.length - 1);
  const col = cellAt(cellsIn(model, nearest), now);
  return { ...state, focus: { target: "guideBlock", row: nearest, col }, anchor: now };
}

export function liveStart(model: LiveFocusModel): Pick<LiveFocusState, "focus" | "anchor"> | undefined {
  const [first] = focusRows(model);
  const anchor = startAnchor(model);
  return first && { focus: entryOf(model, first, { anchor }, false), anchor };
}

export const liveInitialFocus = (model: LiveFocusModel): LiveFocusTarget | undefined =>
  liveStart(model)?.focus;

/** Focus as it was noted, and the day that its anchor belongs to. */
export interface NotedFocus {
  state: LiveFocusState;
  dayStart: number;
}

/** On another day only the position is kept, not the time. */
export function readFocus(model: LiveFocusModel, noted: NotedFocus): LiveFocusState {
  return noted.dayStart === model.day.start ? noted.state : { ...noted.state, anchor: startAnchor(model) };
}

/**
 * Notes what has taken focus. Sideways moves take the anchor along; straight up and down the grid it stays, however long
 * the programmes on the way are.
 */
export function noteFocus(
  model: LiveFocusModel,
  noted: NotedFocus | undefined,
  focus: LiveFocusTarget,
): NotedFocus {
  const before = noted && readFocus(model, noted);
  let anchor = before?.anchor ?? startAnchor(model);
  if (focus.target === "guideBlock") {
    const cells = cellsIn(model, focus.row);
    const cell = cells[focus.col];
    const isSameRow = before?.focus.target === "guideBlock" && before.focus.row === focus.row;
    if (cell && !cell.whole && (isSameRow || cellAt(cells, anchor) !== focus.col)) {
      anchor = clamp(cell.start, model.day.start, model.day.end);
    }
  }
  const onNowIndex = focus.target === "onNowRow" ? focus.index : before?.onNowIndex;
  return {
    state: { focus, anchor, onNowIndex, chipIndex: chipAfter(before, focus) },
    dayStart: model.day.start,
  };
}

export const sameFocus = (one: LiveFocusTarget | undefined, other: LiveFocusTarget | undefined): boolean =>
  one !== undefined && other !== undefined && liveFocusKey(one) === liveFocusKey(other);
