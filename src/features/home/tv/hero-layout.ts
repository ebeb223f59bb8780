import { tvCardSize } from "../../../tv/rail/card-size";
import { TV_BADGE_BOARD, type TvWindow, tvScale, tvSizeBox } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

const { space } = tokens;

/** Board px; `tracking` is a fraction of the font size. */
export const TV_HERO_BOARD = {
  art: { width: 880, height: 495 },
  pillTop: 96,
  textTop: 164,
  textWidth: 760,
  h1: { size: 80, line: 84, tracking: -0.02 },
};

export const TV_HERO_SYNOPSIS_LINES = 3;

const PILL_END = 96;
const GAP = 16;
const RAIL_TOP = 600;
const SYNOPSIS = { size: 28, line: 36 };

const SKELETON_CARDS = 4;

export function tvHeroLayout(window?: TvWindow) {
  const scale = tvScale(window);
  const px = (board: number) => Math.round(board * scale);
  const { art, pillTop, textTop, textWidth, h1 } = TV_HERO_BOARD;
  const pillHeight = (TV_BADGE_BOARD.height + 2 * space[3]) * scale;
  const title = tvSizeBox(h1.size, h1.line, window);
  return {
    art: { width: px(art.width), height: px(art.height) },
    pillTop: px(pillTop),
    pillEnd: px(PILL_END),
    pillHeight,
    textTop: Math.max(px(textTop), px(pillTop) + pillHeight + space[2] * scale),
    textWidth: px(textWidth),
    gap: px(GAP),
    title: { ...title, letterSpacing: h1.tracking * title.fontSize },
    synopsis: tvSizeBox(SYNOPSIS.size, SYNOPSIS.line, window),
    railTop: px(RAIL_TOP),
  };
}

/** Placeholders for the hero and the first rail while the home loads. */
export function tvHomeSkeleton(window?: TvWindow) {
  const { textWidth, gap, title, synopsis } = tvHeroLayout(window);
  return {
    card: tvCardSize("landscape-240", window),
    count: SKELETON_CARDS,
    hero: {
      eyebrow: { width: Math.round(0.4 * textWidth), height: gap },
      title: { width: Math.round(0.7 * textWidth), height: title.lineHeight },
      line: { width: textWidth, height: Math.round(0.5 * synopsis.lineHeight) },
      lines: TV_HERO_SYNOPSIS_LINES,
    },
  };
}
