/**
 * From the middle of a line to the top of its highest letter and to the foot of its lowest, with their marks, in em. To
 * browsers a line ends where its face does, which is further down: a name would scroll to there, as if it didn't fit.
 */
const REACH_EM = { latin: { up: 0.63, down: 0.68 }, arabic: { up: 0.9, down: 1 } };

interface Room {
  paddingTop?: number;
  marginTop?: number;
  paddingBottom?: number;
  marginBottom?: number;
}

/**
 * A text is cut off at its own edges, which tight lines put through the ends of its letters: this moves the edges out,
 * and nothing else.
 */
export function withLetterRoom<Style extends { fontSize: number; lineHeight: number }>(
  locale: string | undefined,
  style: Style,
): Style & Room {
  const { up, down } = REACH_EM[locale === "ar" ? "arabic" : "latin"];
  const above = up * style.fontSize - style.lineHeight / 2;
  const below = down * style.fontSize - style.lineHeight / 2;
  return {
    ...style,
    ...(above > 0 && { paddingTop: above, marginTop: -above }),
    ...(below > 0 && { paddingBottom: below, marginBottom: -below }),
  };
}
