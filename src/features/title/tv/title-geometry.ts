import { TV_BADGE_BOARD, type TvWindow, tvButtonSize, tvScale } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

const { space } = tokens;

/** Board px. */
export const TV_TITLE_BOARD = {
  art: { width: 860, height: 484 },
  /** At the start and the top, and at the end where there is no art. */
  inset: 96,
  artGap: 44,
  /** Without art. */
  infoWidth: 920,
  infoGap: 32,
  rowGap: space[8] + space[2],
  actionGap: 24,
  afterRow: 32,
  episodesTop: 64,
  episodesGap: 24,
  tab: { height: 56, padding: space[3], gap: 40, size: 28, line: 36 },
  badge: TV_BADGE_BOARD.height,
  /** The name; its tracking is in em. */
  h1: { size: 72, line: 76, tracking: -0.02 },
  synopsis: { size: 28, line: 36 },
  button: { padding: space[4], icon: 28, gap: space[2] },
} as const;

/** The most lines that each text of the head takes. */
export const TITLE_LINES = { eyebrow: 1, name: 2, meta: 1, synopsis: 4, languages: 2 } as const;

const ART_RATIO = 9 / 16;
/** Width of a letter on average, and a margin: the layout must be known before anything is drawn. */
export const GLYPH_EM = 0.6 * 1.1;

export interface TitleWindow extends TvWindow {
  height?: number;
}

export const titleButton = (window?: TitleWindow) => tvButtonSize(window, TV_TITLE_BOARD.button);

export function buttonWidth(label: string, window?: TitleWindow): number {
  const { padding, icon, gap, label: type } = titleButton(window);
  return 2 * padding + icon + gap + [...label].length * type.fontSize * GLYPH_EM;
}

export function actionRowWidth(labels: readonly string[], window?: TitleWindow): number {
  const gaps = Math.max(0, labels.length - 1) * TV_TITLE_BOARD.actionGap * tvScale(window);
  return labels.reduce((width, label) => width + buttonWidth(label, window), gaps);
}

/** The page's measures in layout units; type sizes stay on the board, for the type styles scale them. */
export function titleGeometry(
  window: TitleWindow | undefined,
  labels: readonly string[],
  { art: hasArt = true }: { art?: boolean } = {},
) {
  const scale = tvScale(window);
  const px = (board: number) => Math.round(board * scale);
  const width = window && window.width > 0 ? window.width : 1920;
  const height = window?.height && window.height > 0 ? window.height : Math.round(width * ART_RATIO);
  const board = TV_TITLE_BOARD;

  const artWidth = px(board.art.width);
  const art = hasArt ? { width: artWidth, height: Math.round(artWidth * ART_RATIO) } : undefined;
  const inset = px(board.inset);
  const available = width - inset - (art ? art.width + px(board.artGap) : inset);

  const rowWidth = actionRowWidth(labels, window);
  const placement: "beside" | "below" = !art || rowWidth <= available ? "beside" : "below";
  const maxWidth = placement === "beside" ? available : width - 2 * inset;
  return {
    scale,
    window: { width, height },
    ...(art && { art }),
    inset,
    startInset: inset,
    infoTop: inset,
    infoWidth: art ? available : Math.min(px(board.infoWidth), available),
    infoGap: px(board.infoGap),
    /** Keeps actions that don't fit beside the art clear of it. */
    headMinHeight: art && placement === "below" ? art.height : 0,
    rowGap: px(board.rowGap),
    afterRow: px(board.afterRow),
    actions: {
      placement,
      maxWidth,
      width: Math.min(rowWidth, maxWidth),
      gap: px(board.actionGap),
      button: titleButton(window),
    },
    episodes: {
      top: px(board.episodesTop),
      gap: px(board.episodesGap),
      tab: { height: px(board.tab.height), padding: px(board.tab.padding), gap: px(board.tab.gap) },
    },
    h1: board.h1,
    synopsis: board.synopsis,
  };
}

export type TitleGeometry = ReturnType<typeof titleGeometry>;
