import { useState } from "react";
import { formerCols, type RowCard } from "./former-cols";

/** A key for each card of a row, which the card keeps when the row is read again. */
export function useCardKeys(cards: readonly RowCard[]): readonly string[] {
  const [row, setRow] = useState(() => ({ cards, reading: 0, keys: cards.map((_, col) => `0.${col}`) }));
  if (row.cards === cards) return row.keys;
  const reading = row.reading + 1;
  const keys = formerCols(row.cards, cards).map(
    (former, col) => (former === undefined ? undefined : row.keys[former]) ?? `${reading}.${col}`,
  );
  setRow({ cards, reading, keys });
  return keys;
}
