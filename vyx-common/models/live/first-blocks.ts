import type { GuideBlock, GuideRow } from "./guide-records";
import { onCatchUp, stateAt } from "./programme-state";

/** The programme ids of the blocks that a viewer looks for first in a grid. */
export interface FirstBlocks {
  now?: string;
  later?: string;
  catchup?: string;
}

export function firstBlocks(rows: readonly GuideRow[], nowMs: number): FirstBlocks {
  let now: GuideBlock | undefined;
  let later: GuideBlock | undefined;
  let catchup: GuideBlock | undefined;
  const earlier = (first: GuideBlock | undefined, block: GuideBlock) =>
    first && first.x <= block.x ? first : block;
  for (const block of rows.flatMap(({ blocks }) => blocks)) {
    const state = stateAt(block.p, nowMs);
    if (state === "now") now ??= block;
    else if (state === "later") later = earlier(later, block);
    else if (onCatchUp(block.p, nowMs)) catchup = earlier(catchup, block);
  }
  return {
    ...(now && { now: now.p.id }),
    ...(later && { later: later.p.id }),
    ...(catchup && { catchup: catchup.p.id }),
  };
}
