import { TV_BUTTON_BOARD, TV_FIELD_BOARD, type TvWindow, tvScale } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

const { space, size } = tokens;

/** Board px. The gaps are the same at every window size. */
export const SIGNIN_LAYOUT = {
  sectionGap: space[6],
  textGap: space[4],
  columnGap: space[12],
  buttonGap: space[6],
  labelGap: TV_FIELD_BOARD.labelGap,
  mark: 56,
  wordmark: { size: 40, line: 48 },
  h1: { size: 56, line: 64 },
  control: TV_BUTTON_BOARD.height,
  buttonPadX: TV_BUTTON_BOARD.padding,
  codeField: size.cardWPortraitTv,
} as const;

export const codeFieldWidth = (window?: TvWindow): number => SIGNIN_LAYOUT.codeField * tvScale(window);
