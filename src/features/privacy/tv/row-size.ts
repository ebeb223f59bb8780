import { type TvWindow, tvScale } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

const { space } = tokens;

/** Board px, as all boards here. */
export const TV_SWITCH_BOARD = { width: 112, height: 64, knob: 48 };

/** Shared by the switches and by what has none, so that their texts stand in one line. */
const ROW_BOARD = { padding: space[6], gap: space[8], textGap: space[1] };

export function rowSize(window: TvWindow) {
  const px = (board: number) => Math.round(board * tvScale(window));
  return { px, padding: px(ROW_BOARD.padding), gap: px(ROW_BOARD.gap), textGap: px(ROW_BOARD.textGap) };
}
