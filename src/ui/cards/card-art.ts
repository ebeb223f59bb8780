import type { ImageResizeMode, ViewStyle } from "react-native";
import type { ArtworkImage } from "vyx-common/models/content";

interface Artwork {
  image?: ArtworkImage;
  logo?: ArtworkImage;
}

export interface CardArt {
  cover?: ArtworkImage;
  logo?: ArtworkImage;
  /** The logo lies over the cover. */
  over: boolean;
  /** There is no picture: the card shows its title. */
  nameTile: boolean;
}

/** Which images a card shows, given those that failed to load. */
export function cardArt(item: Artwork, failed: { image?: boolean; logo?: boolean } = {}): CardArt {
  const cover = item.image?.url && !failed.image ? item.image : undefined;
  const logo = item.logo?.url && !failed.logo ? item.logo : undefined;
  return { cover, logo, over: Boolean(cover && logo), nameTile: !cover && !logo };
}

/** Share of the card's width and height. */
const LOGO_ALONE = 0.64;
/** Share of the card's height. */
const LOGO_OVER_COVER = 0.46;

export interface LogoBox {
  width: number;
  height: number;
  top: number;
  start: number;
}

export function logoBox(width: number, height: number, over: boolean): LogoBox {
  if (over) {
    const side = Math.round(height * LOGO_OVER_COVER);
    return {
      width: side,
      height: side,
      top: Math.round((height - side) / 2),
      start: Math.round((width - side) / 2),
    };
  }
  const margin = (1 - LOGO_ALONE) / 2;
  return {
    width: Math.round(width * LOGO_ALONE),
    height: Math.round(height * LOGO_ALONE),
    top: Math.round(height * margin),
    start: Math.round(width * margin),
  };
}

/** The spoken label of a card, with what its logo says beyond it. */
export function withLogoAlt(label: string, logo?: ArtworkImage): string {
  const alt = logo?.alt?.trim();
  return alt && !label.includes(alt) ? `${label}, ${alt}` : label;
}

export const ART_FILL = {
  position: "absolute",
  top: 0,
  start: 0,
  width: "100%",
  height: "100%",
} as const satisfies ViewStyle;

/** The whole picture shows, never cropped. */
export const ART_RESIZE: ImageResizeMode = "contain";
