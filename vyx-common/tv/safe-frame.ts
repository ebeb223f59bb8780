import { vyxCommonTokens } from "../brand";

const { space } = vyxCommonTokens;

/** The board on which TV screens are designed, and what they keep free at its edges. */
export const TV_SAFE_BOARD = { width: 1920, height: 1080, x: space[24], y: space[16] };

/** The same share of any window: televisions may cut off what lies nearer to the edge. */
export const safeFrame = ({ width, height }: { width: number; height: number }) => ({
  x: Math.round((width * TV_SAFE_BOARD.x) / TV_SAFE_BOARD.width),
  y: Math.round((height * TV_SAFE_BOARD.y) / TV_SAFE_BOARD.height),
});
