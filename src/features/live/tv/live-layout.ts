import { safeFrame } from "vyx-common/tv";
import { sideNavLayout, tabShift } from "../../../nav/side-nav-layout";
import { tvScale } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

const { space } = tokens;

/** In board px. */
export const LIVE_BOARD = {
  sectionGap: space[12],
  gap: space[6],
  art: { width: 576, height: 324 },
  progressMax: 720,
  onNow: { width: 480, height: 176 },
  channelCell: 320,
  cell: 88,
  rowGap: space[3],
  /** After each programme. */
  blockGap: space[2],
  ruler: 32,
  nowLine: 3,
  pxPerMin: 9,
  /** Stays in view before the current-time line. */
  nowInset: 270,
  cellPad: space[4],
  reminder: 88,
  /** Room for a focused cell to grow. */
  focusPad: space[6],
} as const;

interface Size {
  width: number;
  height: number;
}

/** In window px, but `scale`. */
export interface LiveLayout extends Record<Exclude<keyof typeof LIVE_BOARD, "art" | "onNow">, number> {
  scale: number;
  insetX: number;
  insetY: number;
  art: Size;
  onNow: Size;
}

const LEAST_NOW_LINE = 2;

export function liveLayout(window: Size): LiveLayout {
  const scale = tvScale(window);
  const scaled = (px: number) => Math.round(px * scale);
  const scaledSize = ({ width, height }: Size): Size => ({ width: scaled(width), height: scaled(height) });
  const board = LIVE_BOARD;
  return {
    scale,
    insetX: sideNavLayout(window).screenInset,
    insetY: safeFrame(window).y,
    sectionGap: scaled(board.sectionGap),
    gap: scaled(board.gap),
    art: scaledSize(board.art),
    progressMax: scaled(board.progressMax),
    onNow: scaledSize(board.onNow),
    channelCell: scaled(board.channelCell),
    cell: scaled(board.cell),
    rowGap: scaled(board.rowGap),
    blockGap: scaled(board.blockGap),
    ruler: scaled(board.ruler),
    nowLine: Math.max(LEAST_NOW_LINE, scaled(board.nowLine)),
    // Rounded, it would shift the end of a day by hundreds of px.
    pxPerMin: board.pxPerMin * scale,
    nowInset: scaled(board.nowInset),
    cellPad: scaled(board.cellPad),
    reminder: scaled(board.reminder),
    focusPad: scaled(board.focusPad),
  };
}

/** Width that the closed side navigation and the screen's insets leave. */
export function liveContentWidth(window: Size): number {
  const nav = sideNavLayout(window);
  return window.width - (nav.collapsed + tabShift("Live", nav)) - 2 * nav.screenInset;
}

/** Width that the channel column leaves. */
export function dayViewport(window: Size): number {
  const { channelCell, rowGap } = liveLayout(window);
  return liveContentWidth(window) - channelCell - rowGap;
}

export const visibleMinutes = (window: Size): number => dayViewport(window) / liveLayout(window).pxPerMin;

/** Board px. A longer cell of the guide takes focus without growing. */
export const LONGEST_GROWING = 640;
