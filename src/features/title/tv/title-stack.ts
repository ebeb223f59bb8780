/*
 * Estimates where the parts of the title page's head stand without rendering them. Line counts are
 * guessed from the number of characters, the resulting heights are stacked with gaps, and the
 * actions are placed below that stack.
 */
import { type TypeBox, tvSizeBox, tvTypeBox } from "../../../tv/tv-size";
import { GLYPH_EM, TITLE_LINES, type TitleGeometry, TV_TITLE_BOARD } from "./title-geometry";

// Not in use on the screen, which is laid out by the platform: only tests ask for these places.

type TitleTexts = Partial<Record<keyof typeof TITLE_LINES, string>>;

interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface TitleStack {
  art?: Box;
  info: Box;
  languages?: Box;
  actions: Box;
  /** Where the page goes on under the actions. */
  after: number;
}

function textHeight(text: string | undefined, most: number, width: number, type: TypeBox): number {
  // At least one character per line, which keeps the division below from dividing by zero. With 40
  // characters per line, a text of 90 needs 3 lines, but a limit of 2 cuts it to 2. A missing text
  // gives a height of 0.
  const perLine = Math.max(1, Math.floor(width / (type.fontSize * GLYPH_EM)));
  return Math.min(most, Math.ceil([...(text ?? "")].length / perLine)) * type.lineHeight;
}

/** Where the parts of the head stand, by estimate. */
export function titleStack(geometry: TitleGeometry, texts: TitleTexts): TitleStack {
  const { window, scale, art, startInset: x, infoTop: y, infoWidth: w, infoGap } = geometry;
  const { actions, headMinHeight, rowGap, afterRow, h1, synopsis } = geometry;
  const label = tvTypeBox("tv_label", window);
  const heightOf = (name: keyof typeof TITLE_LINES, type: TypeBox) =>
    textHeight(texts[name], TITLE_LINES[name], w, type);

  const languages = heightOf("languages", label);
  // Parts without height are dropped so that they cost no gap either: 20, 60, 0 and 30 with a gap
  // of 10 come to 110 + 20 = 130. Languages must stay last, because its box is measured up from
  // the bottom of the stack.
  const heights = [
    heightOf("eyebrow", label),
    heightOf("name", tvSizeBox(h1.size, h1.line, window)),
    Math.max(Math.round(TV_TITLE_BOARD.badge * scale), heightOf("meta", label)),
    heightOf("synopsis", tvSizeBox(synopsis.size, synopsis.line, window)),
    languages,
  ].filter((height) => height > 0);
  const h = heights.reduce((total, height) => total + height, (heights.length - 1) * infoGap);

  // A short head still takes its minimum height: with y + h at 340, a minimum of 400 and a row gap
  // of 20, the actions start at 420.
  const actionsTop = Math.max(y + h, headMinHeight) + rowGap;
  const { height } = actions.button;
  return {
    ...(art && { art: { x: window.width - art.width, y: 0, w: art.width, h: art.height } }),
    info: { x, y, w, h },
    ...(languages > 0 && { languages: { x, y: y + h - languages, w, h: languages } }),
    actions: { x, y: actionsTop, w: actions.width, h: height },
    after: actionsTop + height + afterRow,
  };
}
