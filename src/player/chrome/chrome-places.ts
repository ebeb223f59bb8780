import type { EdgeInsets } from "react-native-safe-area-context";
import { SIZES } from "../../ui/theme/sizes";
import { tokens } from "../../ui/theme/tokens";

const { ad, ctrl, inline, scrubHit } = SIZES.player;
const { space } = tokens;

/** Where the ad strip sits: its distances from the player's edges. */
export interface AdStripPlace {
  start: number;
  end: number;
  bottom: number;
}

/** The ad strip is never lower than this. */
export const AD_STRIP_HEIGHT = ad.skip + 2 * ad.padY;

/** From the top edge to the end of the top bar. */
export const fullTopBand = ({ top }: Pick<EdgeInsets, "top">): number =>
  Math.max(top, space[2]) + ctrl + space[2];

export const fullBottomBar = ({ bottom }: Pick<EdgeInsets, "bottom">, live: boolean): number =>
  (live ? ctrl : scrubHit + ctrl) + Math.max(bottom, space[2]);

export const fullPlayerSide = ({ left, right }: Pick<EdgeInsets, "left" | "right">): number =>
  Math.max(left, right, space[6]);

export function fullPlayerAdPlace(
  insets: EdgeInsets,
  { live, chromeShown }: { live: boolean; chromeShown: boolean },
): AdStripPlace {
  const side = fullPlayerSide(insets);
  const bottom = chromeShown ? fullBottomBar(insets, live) + ad.above : Math.max(insets.bottom, ad.bottom);
  return { start: side, end: side, bottom };
}

/** The bar of the player inside a match's page. `scrub`: it has a line for the position. */
export const inlineBottomBar = (scrub: boolean): number =>
  inline.padTop + (scrub ? inline.scrub + inline.scrubGap : 0) + inline.button + inline.padBottom;

export const inlineAdPlace = (scrub: boolean): AdStripPlace => ({
  start: inline.padX,
  end: inline.padX,
  bottom: inlineBottomBar(scrub) + ad.above,
});

/** While a break of the device hides the inline player's controls. */
export const inlineBreakPlace = (): AdStripPlace => ({ start: space[2], end: space[2], bottom: space[2] });

/** `chromeHeight` is null while the TV player's controls are hidden. */
export const tvAdPlace = (safe: { x: number; y: number }, chromeHeight: number | null): AdStripPlace => ({
  start: safe.x,
  end: safe.x,
  bottom: chromeHeight === null ? safe.y : Math.max(safe.y, chromeHeight + ad.above),
});
