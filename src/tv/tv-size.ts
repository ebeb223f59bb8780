import { type TypeRole, tokens } from "../ui/theme/tokens";
import { RING_REACH } from "./focus-look";

/** TV measures are designed on a board this wide and scaled down with the window, never up. */
export const TV_BOARD_WIDTH = 1920;
/** The smallest text, in board px, that can be read from a sofa. */
export const TV_MIN_BOARD_TYPE = 24;

export interface TvWindow {
  width: number;
}

export interface TypeBox {
  fontSize: number;
  lineHeight: number;
}

const { space, radius } = tokens;

/** Board px, as all boards here. */
export const TV_BUTTON_BOARD = {
  height: space[16],
  padding: space[6],
  gap: space[3],
  icon: 32,
  radius: radius.md,
  /** Side of a button that shows only an icon. */
  square: space[16],
};

export const TV_FIELD_BOARD = {
  height: space[16],
  padding: space[6],
  radius: radius.md,
  labelGap: space[2],
  /** Letter spacing of a one-time code. */
  codeTracking: space[2],
};

/** In layout units: a thinner line would vanish. */
export const TV_FIELD_BORDER = 2;

export const TV_BADGE_BOARD = {
  height: 34,
  padding: space[3],
  gap: 1.5 * space[1],
  radius: radius.sm,
  dot: space[2],
};

export const TV_PROGRESS_BOARD = { height: 6, radius: radius.sm };

export function tvScale(window?: TvWindow): number {
  const width = window?.width ?? TV_BOARD_WIDTH;
  return width > 0 && width < TV_BOARD_WIDTH ? width / TV_BOARD_WIDTH : 1;
}

/** Raises text to the readable minimum; its line grows along, or at least holds it. */
export function tvSizeBox(fontSize: number, lineHeight: number, window?: TvWindow): TypeBox {
  const scale = tvScale(window);
  const size = Math.max(TV_MIN_BOARD_TYPE, fontSize);
  return { fontSize: size * scale, lineHeight: Math.max(size, lineHeight) * scale };
}

export function tvTypeBox(role: TypeRole, window?: TvWindow): TypeBox {
  const { fontSize, lineHeight } = tokens.typography[role];
  const raised = Math.max(TV_MIN_BOARD_TYPE, fontSize) / fontSize;
  return tvSizeBox(fontSize, lineHeight * raised, window);
}

function scaled<Board extends Record<string, number>>(board: Board, window?: TvWindow) {
  const scale = tvScale(window);
  const sizes = Object.entries(board).map(([name, px]) => [name, px * scale]);
  return Object.fromEntries(sizes) as { [Name in keyof Board]: number };
}

export const tvButtonSize = (window?: TvWindow, board: Partial<typeof TV_BUTTON_BOARD> = {}) => ({
  ...scaled({ ...TV_BUTTON_BOARD, ...board }, window),
  scale: tvScale(window),
  label: tvTypeBox("tv_label", window),
});

/** The focus ring isn't scaled, and the label has to stay clear of it. */
const MIN_LABEL_GAP = RING_REACH + 2;

export function tvFieldSize(window?: TvWindow) {
  const size = scaled(TV_FIELD_BOARD, window);
  return { ...size, labelGap: Math.max(MIN_LABEL_GAP, size.labelGap) };
}

export const tvBadgeSize = (window?: TvWindow) => ({
  ...scaled(TV_BADGE_BOARD, window),
  label: tvTypeBox("tv_label", window),
});

export const tvProgressSize = (window?: TvWindow) => scaled(TV_PROGRESS_BOARD, window);

/** The smallest window that TV screens are designed for. */
export const TV_MIN_WINDOW = { width: 960, height: 540 };

/** Height of a control that may stand beside any other. */
export const controlHeight = (window?: TvWindow): number =>
  Math.max(tvButtonSize(window).height, tvFieldSize(window).height);
