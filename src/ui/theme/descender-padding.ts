/** From the middle of a line to the feet of its lowest letters, in em. */
const LOWEST_EM = { latin: 0.6, arabic: 0.8 };

interface Reach {
  paddingBottom?: number;
  marginBottom?: number;
}

/** A text is cut off at its own edge, which tight lines put above the feet of letters: this moves the edge down, and nothing else. */
export function withDescenderPadding<Style extends { fontSize: number; lineHeight: number }>(
  locale: string | undefined,
  style: Style,
): Style & Reach {
  const lowest = LOWEST_EM[locale === "ar" ? "arabic" : "latin"];
  const reach = lowest * style.fontSize - style.lineHeight / 2;
  return reach > 0 ? { ...style, paddingBottom: reach, marginBottom: -reach } : style;
}
