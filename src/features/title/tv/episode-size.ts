import { reachBelow } from "../../../tv/focus-reach";
import { type TvWindow, tvScale, tvTypeBox } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";

/** Board px. */
const CARD_WIDTH = 300;

export interface EpisodeSize {
  width: number;
  /** Height of the picture. */
  picture: number;
  /** From the picture to the texts, clear of it at its focused size. */
  gap: number;
  /** Height of picture and texts together. */
  height: number;
}

export function episodeSize(window?: TvWindow): EpisodeSize {
  const width = Math.round(CARD_WIDTH * tvScale(window));
  const picture = Math.round((width * 9) / 16);
  const gap = reachBelow(picture) + tokens.space[2];
  return { width, picture, gap, height: picture + gap + 2 * tvTypeBox("tv_label", window).lineHeight };
}
