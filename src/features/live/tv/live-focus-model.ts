import { type GuideDayChip, type GuideRow, rowHasNoProgrammes, withinDay } from "vyx-common/models/live";
import type { LiveFocusTarget } from "./live-focus-target";

const MINUTE_MS = 60_000;

/** All times are in ms. */
interface Span {
  start: number;
  end: number;
}

export interface GridCell extends Span {
  /** Stands for a day without programmes. */
  whole?: true;
}

export interface LiveFocusInput {
  watch: boolean;
  startOver: boolean;
  /** How many are listed as on now. */
  channels: number;
  chips: readonly GuideDayChip[];
  chip?: GuideDayChip;
  guideFailed: boolean;
  rows: readonly GuideRow[];
  now: number;
  reminders: number;
}

/** Everything on the Live screen that can have focus. */
export interface LiveFocusModel {
  watch: boolean;
  startOver: boolean;
  onNow: number;
  chips: number;
  selectedChip: number;
  guideRetry: boolean;
  grid: readonly GuideRow[];
  day: Span;
  /** While now is on the chosen day, and that day is today. */
  now?: number;
  reminders: number;
}

export type LiveFocusRow =
  | { kind: "featured"; items: readonly ("watch" | "startOver")[] }
  | { kind: "onNow" | "chips" | "guideRetry" }
  | { kind: "grid"; row: number }
  | { kind: "reminder"; index: number };

const NO_CELLS: readonly GridCell[] = [];

/** At least one for every row of the grid. */
export function cellsIn(
  { grid, day }: Pick<LiveFocusModel, "grid" | "day">,
  index: number,
): readonly GridCell[] {
  const row = grid[index];
  if (!row) return NO_CELLS;
  if (rowHasNoProgrammes(row)) return [{ ...day, whole: true }];
  return row.blocks.map(({ p }) => withinDay(p, day) ?? day);
}

export function liveFocusModel(input: LiveFocusInput): LiveFocusModel {
  const { watch, startOver, channels, chips, chip, guideFailed, rows, now, reminders } = input;
  const day = chip
    ? { start: Date.parse(chip.day.start), end: Date.parse(chip.day.end) }
    : { start: now, end: now + MINUTE_MS };
  const isToday = chip?.kind === "today" && day.start <= now && now < day.end;
  return {
    watch,
    startOver,
    onNow: channels,
    chips: chips.length,
    selectedChip: Math.max(0, chip ? chips.indexOf(chip) : 0),
    guideRetry: guideFailed,
    grid: chip ? rows : [],
    day,
    ...(isToday && { now }),
    reminders,
  };
}

/** From top to bottom. */
export function focusRows(model: LiveFocusModel): LiveFocusRow[] {
  const rows: LiveFocusRow[] = [];
  if (model.watch)
    rows.push({ kind: "featured", items: model.startOver ? ["watch", "startOver"] : ["watch"] });
  if (model.onNow > 0) rows.push({ kind: "onNow" });
  if (model.chips > 0) rows.push({ kind: "chips" });
  if (model.guideRetry) rows.push({ kind: "guideRetry" });
  for (const row of model.grid.keys()) rows.push({ kind: "grid", row });
  for (let index = 0; index < model.reminders; index += 1) rows.push({ kind: "reminder", index });
  return rows;
}

const indexes = (count: number) => Array.from({ length: count }, (_, index) => index);

function targetsIn(model: LiveFocusModel, row: LiveFocusRow): LiveFocusTarget[] {
  switch (row.kind) {
    case "featured":
      return row.items.map((target) => ({ target }));
    case "onNow":
      return indexes(model.onNow).map((index) => ({ target: "onNowRow", index }));
    case "chips":
      return indexes(model.chips).map((index) => ({ target: "dayChip", index }));
    case "guideRetry":
      return [{ target: "guideRetry" }];
    case "grid":
      return cellsIn(model, row.row).map((_, col) => ({ target: "guideBlock", row: row.row, col }));
    case "reminder":
      return [{ target: "reminderRemove", index: row.index }];
  }
}

export const liveFocusables = (model: LiveFocusModel): LiveFocusTarget[] =>
  focusRows(model).flatMap((row) => targetsIn(model, row));

const distance = ({ start, end }: Span, atMs: number) => {
  if (atMs < start) return start - atMs;
  return atMs < end ? 0 : atMs - end + 1;
};

/** The index of the cell nearest to a moment, -1 for no cells. */
export function cellAt(cells: readonly Span[], atMs: number): number {
  let nearest = -1;
  let least = Number.POSITIVE_INFINITY;
  cells.forEach((cell, index) => {
    const away = distance(cell, atMs);
    if (away >= least) return;
    nearest = index;
    least = away;
  });
  return nearest;
}

/** The moment that moves up and down the grid begin with. */
export function startAnchor({ now, grid, day }: LiveFocusModel): number {
  if (now !== undefined) return now;
  const first = grid.reduce((least, { blocks: [block] }) => {
    const part = block && withinDay(block.p, day);
    return part ? Math.min(least, part.start) : least;
  }, Number.POSITIVE_INFINITY);
  return Number.isFinite(first) ? first : day.start;
}
