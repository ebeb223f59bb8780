import type { ViewStyle } from "react-native";
import type { Framing } from "vyx-common/models/content";
import { clamp } from "vyx-common/models/values";
import type { SIZES } from "../../../ui/theme/sizes";

type Measures = Pick<typeof SIZES.modernHero, "share" | "min" | "max">;

const MAX_ZOOM = 3;

export const modernHeroHeight = (windowHeight: number, { share, min, max }: Measures): number =>
  Math.round(clamp(windowHeight * share, min, max));

export const nextSlide = (index: number, count: number): number => (count > 0 ? (index + 1) % count : 0);

/** The slide at a distance from the first one. */
export function slideAt(offset: number, width: number, count: number): number {
  if (width <= 0 || count <= 0) return 0;
  return clamp(Math.round(offset / width), 0, count - 1);
}

/** Enlarges a picture around its focal point, which stays where it is. */
export function framingTransform(
  framing: Framing | undefined,
  width: number,
  height: number,
): NonNullable<Exclude<ViewStyle["transform"], string>> {
  const zoom = clamp(framing?.zoom ?? 1, 1, MAX_ZOOM);
  if (!framing || zoom === 1) return [{ scale: 1 }];
  return [
    { translateX: (0.5 - framing.x) * (zoom - 1) * width },
    { translateY: (0.5 - framing.y) * (zoom - 1) * height },
    { scale: zoom },
  ];
}
