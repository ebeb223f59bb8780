import type { Translate } from "vyx-common/i18n";
import type { HeroSlide } from "vyx-common/models/content";
import { type HomeHero, heroSlideText } from "vyx-common/models/home";
import { type TvWindow, tvScale } from "../../../tv/tv-size";

/** Board px, but `slideMs`. */
export const TV_MODERN_HERO = {
  artHeight: 1080,
  railTop: 960,
  textBottom: 80,
  textWidth: 960,
  dotEnd: 96,
  slideMs: 8000,
  dot: 14,
  dotActive: 42,
  dotRadius: 3,
  logoHeight: 110,
  logoWidth: 520,
} as const;

export function slideHero(slide: HeroSlide, t: Translate, synopsis?: string): HomeHero {
  const { card, badge, image } = slide;
  const params = { titleId: card.id };
  return {
    ...heroSlideText(slide, t),
    ...(badge && { eyebrow: badge }),
    ...(synopsis && { synopsis }),
    image,
    primary: { label: t("home.play"), target: { name: "Player", params } },
    secondary: { label: t("title.details"), target: { name: "Title", params } },
    titleTarget: { name: "Title", params },
  };
}

/** Slides stand still for a viewer who uses the remote or is elsewhere. */
export const slideMovesOn = (since: {
  count: number;
  focused: boolean;
  keysAtLastTick: number;
  keysNow: number;
}): boolean => since.count > 1 && since.focused && since.keysNow === since.keysAtLastTick;

export function tvModernHeroLayout(window?: TvWindow) {
  const scale = tvScale(window);
  const px = (board: number) => Math.round(board * scale);
  const { artHeight, railTop, textBottom, textWidth, dotEnd, dot, dotActive, dotRadius } = TV_MODERN_HERO;
  return {
    art: { width: window?.width || px(1920), height: px(artHeight) },
    railTop: px(railTop),
    textBottom: px(textBottom),
    textWidth: px(textWidth),
    dotEnd: px(dotEnd),
    dot: px(dot),
    dotActive: px(dotActive),
    dotRadius: Math.max(1, px(dotRadius)),
    logo: { width: px(TV_MODERN_HERO.logoWidth), height: px(TV_MODERN_HERO.logoHeight) },
  };
}
