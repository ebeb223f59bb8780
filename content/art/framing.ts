/*
 * Chooses where the subject sits and how large it is. The proportions of the size give a shape
 * with its basic framing, which the role then adjusts, by one set of rules for wide pictures and
 * another for the rest.
 */
import type { Framing } from "./kit/stage";
import type { ArtRole, Size } from "./variants";

type Shape = "wide" | "square" | "upright" | "tall";

function shapeOf({ w, h }: Size): Shape {
  const ratio = w / h;
  // The limits themselves belong to the narrower shape. 16:9 is wide, 2:3 (0.67) upright and 9:16
  // (0.56) tall.
  if (ratio > 1.3) return "wide";
  if (ratio > 0.95) return "square";
  return ratio > 0.6 ? "upright" : "tall";
}

/** Titles, texts and buttons cover a part of most pictures: the subject keeps out of it. */
const CENTRED: Record<Shape, Framing> = {
  wide: { cx: 0.5, horizon: 0.56, zoom: 1 },
  square: { cx: 0.5, horizon: 0.56, zoom: 1.12 },
  upright: { cx: 0.5, horizon: 0.55, zoom: 1.3 },
  tall: { cx: 0.5, horizon: 0.56, zoom: 1.34 },
};

export function framingOf(role: ArtRole, size: Size): Framing {
  const shape = shapeOf(size);
  const framing = CENTRED[shape];
  if (shape !== "wide") {
    if (role === "heroMobile") return { ...framing, horizon: 0.5, zoom: 1.22 };
    if (role === "hero16x9") return { ...framing, zoom: 1.2 };
    if (role === "heroTV") return { ...framing, cx: 0.53 };
    return role === "heroTVAr" ? { ...framing, cx: 0.47, light: -1 } : framing;
  }
  switch (role) {
    case "poster2x3":
      return { ...framing, zoom: 0.96 };
    case "heroTV":
      return { cx: 0.69, horizon: 0.63, zoom: 1 };
    case "heroTVAr":
      // Mirrors `heroTV`: 0.69 and 0.31 lie equally far from the middle, and the light changes
      // sides too.
      return { cx: 0.31, horizon: 0.63, zoom: 1, light: -1 };
    case "still16x9":
      return { cx: 0.52, horizon: 0.62, zoom: 1.2 };
    case "genre":
      return { cx: 0.66, horizon: 0.62, zoom: 1.15 };
    default:
      return framing;
  }
}
