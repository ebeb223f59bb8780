import { buttonWidth, textHeight } from "../../../tv/text-estimate";
import { controlHeight, type TypeBox } from "../../../tv/tv-size";
import { scaledTo, type Window } from "./profiles-layout";

/** Board px, scaled as those of the profiles. */
export const PIN_PANEL_BOARD = {
  padY: 24,
  padX: 48,
  columnsApart: 64,
  column: 520,
  heading: { size: 32, line: 40 },
  note: { size: 24, line: 32 },
  dot: 28,
  dotGap: 20,
  stack: 24,
  key: { width: 88, height: 72 },
  digit: { size: 32, line: 40 },
  keyGap: 12,
  ringInner: 6,
  ringOuter: 10,
} as const;

const KEY_COLUMNS = 3;
const KEY_ROWS = 4;
const board = PIN_PANEL_BOARD;

/** `actions` are the labels that the panel's button may have: none of them wraps. */
export function pinPanelLayout(window: Window, actions: readonly string[] = []) {
  const px = scaledTo(window);
  const type = ({ size, line }: { size: number; line: number }): TypeBox => ({
    fontSize: px(size),
    lineHeight: px(line),
  });
  const key = { width: px(board.key.width), height: px(board.key.height) };
  const keyGap = px(board.keyGap);
  return {
    padY: px(board.padY),
    padX: px(board.padX),
    columnGap: px(board.columnsApart),
    column: Math.max(px(board.column), ...actions.map((label) => buttonWidth(label, window))),
    heading: type(board.heading),
    note: type(board.note),
    dot: px(board.dot),
    dotGap: px(board.dotGap),
    stack: px(board.stack),
    key,
    digit: type(board.digit),
    keyGap,
    pad: {
      width: KEY_COLUMNS * key.width + (KEY_COLUMNS - 1) * keyGap,
      height: KEY_ROWS * key.height + (KEY_ROWS - 1) * keyGap,
    },
    /** The ring around the chosen profile's avatar. */
    ringInner: px(board.ringInner),
    ringOuter: px(board.ringOuter),
    control: controlHeight(window),
  };
}

export type PinPanelLayout = ReturnType<typeof pinPanelLayout>;

export interface PinPanelTexts {
  heading: string;
  note: string;
  actions: readonly string[];
}

export function pinPanelSize(window: Window, { heading, note, actions }: PinPanelTexts) {
  const panel = pinPanelLayout(window, actions);
  const texts =
    textHeight(heading, panel.heading, panel.column) +
    panel.stack +
    panel.dot +
    panel.stack +
    textHeight(note, panel.note, panel.column) +
    panel.stack +
    panel.control;
  return {
    width: 2 * panel.padX + panel.column + panel.columnGap + panel.pad.width,
    height: 2 * panel.padY + Math.max(texts, panel.pad.height),
  };
}
