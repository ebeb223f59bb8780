import type { CardShape } from "vyx-common/models/content";
import type { CardItem, HomeBlock, HomeChip, HomeHero } from "vyx-common/models/home";
import type { HomeFocusTarget } from "./home-focus-target";

type RailBlock = Extract<HomeBlock, { kind: "rail" }>;
type SectionType = RailBlock["sectionType"];

export interface TvRailRow {
  kind: "rail";
  id: string;
  sectionType: SectionType;
  title: string;
  shape: CardShape;
  items: readonly CardItem[];
  testID: string;
}

/** Holds one tile that says why there are no cards. */
export interface TvStateRow {
  kind: "unavailable";
  id: string;
  sectionType: SectionType;
  title: string;
  shape: CardShape;
  state: "loading" | "error" | "unavailable";
  /** The personal row to reload after an error. */
  rowKey?: string;
}

export type TvHomeRow =
  | TvRailRow
  | TvStateRow
  | { kind: "chips"; id: string; label: string; chips: readonly HomeChip[] }
  | { kind: "filter-empty"; id: string; genre: string };

export interface TvHomeLayout {
  hero?: HomeHero;
  livePill?: true;
  rows: readonly TvHomeRow[];
  /** Has focus when the home opens. */
  initial: HomeFocusTarget | null;
}

const STATES = {
  "row-loading": "loading",
  "row-error": "error",
  "section-unavailable": "unavailable",
} as const;

function toRow(block: HomeBlock): TvHomeRow | null {
  switch (block.kind) {
    case "rail": {
      const { id, sectionType, rail } = block;
      const { title, shape, items, testID = `section-${sectionType}` } = rail;
      return { kind: "rail", id, sectionType, title, shape, items, testID };
    }
    case "row-loading":
    case "row-error":
    case "section-unavailable": {
      const { kind, id, sectionType, title, shape } = block;
      const row: TvStateRow = { kind: "unavailable", id, sectionType, title, shape, state: STATES[kind] };
      return kind === "row-error" ? { ...row, rowKey: block.rowKey } : row;
    }
    case "chips":
      return { kind: "chips", id: block.id, label: block.label, chips: block.chips };
    case "filter-empty":
      return { kind: "filter-empty", id: block.id, genre: block.genre };
    case "hero":
      return null;
  }
}

export function rowFocusables(row: TvHomeRow, index: number): HomeFocusTarget[] {
  switch (row.kind) {
    case "rail":
      return row.items.map((_, col) => ({ target: "railItem", row: index, col }));
    case "chips":
      return row.chips.map((_, col) => ({ target: "chip", row: index, col }));
    case "unavailable":
      return [{ target: "rowState", row: index }];
    case "filter-empty":
      return [{ target: "filterAll" }];
  }
}

export function rowOf(layout: TvHomeLayout, target: HomeFocusTarget): number | undefined {
  if ("row" in target) return target.row;
  const index =
    target.target === "filterAll" ? layout.rows.findIndex(({ kind }) => kind === "filter-empty") : -1;
  return index < 0 ? undefined : index;
}

const holdsCards = (row: TvHomeRow) =>
  row.kind === "unavailable" || (row.kind === "rail" && row.items.length > 0);

function initialFocus(
  rows: readonly TvHomeRow[],
  hero?: HomeHero,
  livePill?: boolean,
): HomeFocusTarget | null {
  const firstOf = (row: TvHomeRow) => rowFocusables(row, rows.indexOf(row))[0];
  const cards = rows.find(holdsCards);
  const first = cards ? firstOf(cards) : rows.map(firstOf).find((target) => target !== undefined);
  if (first) return first;
  if (hero?.primary) return { target: "heroPlay" };
  return livePill ? { target: "livePill" } : null;
}

interface LayoutOptions {
  livePill?: boolean;
  /** The hero's Play button has focus first. */
  heroFirst?: boolean;
}

export function tvHomeLayout(
  blocks: readonly HomeBlock[],
  { livePill = false, heroFirst = false }: LayoutOptions = {},
): TvHomeLayout {
  const hero = blocks.find((block) => block.kind === "hero")?.hero;
  const rows = blocks.map(toRow).filter((row) => row !== null);
  return {
    ...(hero && { hero }),
    ...(livePill && { livePill }),
    rows,
    initial: heroFirst && hero?.primary ? { target: "heroPlay" } : initialFocus(rows, hero, livePill),
  };
}
