import type { CardItem } from "vyx-common/models/home";

export type RowCard = Pick<CardItem, "id" | "target">;

const leadsTo = ({ target }: RowCard) => target.params?.titleId;

/**
 * Which column each card of a row had before the row was read again; none for a new card. A row may list a title twice,
 * as with two episodes of a series, and a series that goes on to another episode keeps its card.
 */
export function formerCols(
  before: readonly RowCard[],
  cards: readonly RowCard[],
): readonly (number | undefined)[] {
  const left = new Set(before.keys());
  function take(isIt: (former: RowCard) => boolean): number | undefined {
    for (const col of left) {
      const former = before[col];
      if (!former || !isIt(former)) continue;
      left.delete(col);
      return col;
    }
    return undefined;
  }
  const same = cards.map((card) =>
    take((former) => former.id === card.id && leadsTo(former) === leadsTo(card)),
  );
  return cards.map(({ id }, col) => same[col] ?? take((former) => former.id === id));
}
