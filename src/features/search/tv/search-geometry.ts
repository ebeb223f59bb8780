import { safeFrame } from "vyx-common/tv";
import { sideNavLayout, tabShift } from "../../../nav/side-nav-layout";
import { RING_REACH } from "../../../tv/focus-look";
import { focusReach, reachBelow } from "../../../tv/focus-reach";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { TV_FIELD_BOARD, tvButtonSize, tvFieldSize, tvScale, tvTypeBox } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

interface Size {
  width: number;
  height: number;
}

const { space } = tokens;

/** In layout units, the same at every window size. */
export const SEARCH_LAYOUT = {
  sectionGap: space[4],
  labelGap: TV_FIELD_BOARD.labelGap,
  control: TV_FIELD_BOARD.height,
  gridPad: space[3],
  gridPadX: space[4],
  gridGap: space[6],
};

/** Board px. */
export const GENRE_TILE_BOARD = {
  width: 360,
  gap: space[6],
  padX: space[6],
  padBottom: space[4],
  band: 64,
  fade: space[12],
};

/** Between the safe frame's sides, beside the closed side navigation. */
export function searchContentWidth(window: Size): number {
  const nav = sideNavLayout(window);
  return window.width - nav.collapsed - tabShift("Search", nav) - 2 * safeFrame(window).x;
}

export function genreGrid(window: Size) {
  const scale = tvScale(window);
  const { width: boardWidth, gap: boardGap, padX, padBottom, band, fade } = GENRE_TILE_BOARD;
  const width = boardWidth * scale;
  const tile = { width, height: (width * 9) / 16 };
  const gap = boardGap * scale;
  const reach = { up: RING_REACH, side: focusReach(width), down: reachBelow(tile.height) };
  return {
    tile,
    gap,
    columns: Math.max(1, Math.floor((searchContentWidth(window) + gap) / (width + gap))),
    reach,
    pad: {
      top: SEARCH_LAYOUT.gridPad,
      x: SEARCH_LAYOUT.gridPadX,
      bottom: Math.max(SEARCH_LAYOUT.gridPad, reach.down),
    },
    name: { padX: padX * scale, padBottom: padBottom * scale, band: band * scale, fade: fade * scale },
  };
}

export function genreGridHeight(window: Size, count: number): number {
  const { columns, tile, gap, pad } = genreGrid(window);
  const rows = Math.ceil(count / columns);
  return pad.top + rows * tile.height + Math.max(0, rows - 1) * gap + pad.bottom;
}

export const searchPageHeight = ({ height }: Size): number => height;

export function searchHeaderHeight(window: Size): number {
  const label = tvTypeBox("tv_label", window).lineHeight;
  const title = Math.max(tvTypeBox("tv_title", window).lineHeight, label);
  const field = tvFieldSize(window);
  const control = Math.max(tvButtonSize(window).height, field.height);
  return safeFrame(window).y + title + SEARCH_LAYOUT.sectionGap + label + field.labelGap + control;
}

export const RESULT_SHAPE = "portrait-128";

export const searchRowHeight = (window: Size): number =>
  tvCardSize(RESULT_SHAPE, window).height +
  tvCardLabel(RESULT_SHAPE, window).reserve +
  2 * SEARCH_LAYOUT.gridPad;

export const searchScreenHeight = (window: Size): number =>
  searchHeaderHeight(window) + SEARCH_LAYOUT.sectionGap + searchRowHeight(window);

export const cardSideReach = (window: Size): number => focusReach(tvCardSize(RESULT_SHAPE, window).width);
