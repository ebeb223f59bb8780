import type { ReadContext } from "vyx-common/models/content";
import type { Progress } from "vyx-common/models/local-first";
import { isRecord } from "vyx-common/models/values";
import type { Profile } from "../state/records";
import { removePosition, setPosition } from "../state/sync";
import { watchedItems } from "./resume-point";

/** What a removal took away, for the viewer to undo. */
export interface Forgotten {
  progress: Record<string, Progress>;
}

/**
 * Forgets what the title's card in the row stood for. A card that leads on with a series stands for all of its
 * episodes, or the one before would lead on with it again. Null when there is nothing to forget.
 */
export function forgetTitle(
  context: ReadContext,
  profile: Profile,
  rowKey: string,
  titleId: string,
  at: string,
): Forgotten | null {
  const watched = watchedItems(context, profile).filter((item) => item.titleId === titleId);
  const forgotten = rowKey === "history" ? watched.filter(({ finished }) => finished) : watched;
  if (forgotten.length === 0) return null;
  const progress = Object.fromEntries(forgotten.map(({ itemId, ...position }) => [itemId, position]));
  for (const { itemId } of forgotten) removePosition(profile, itemId, at);
  return { progress };
}

export function remember(profile: Profile, forgotten: unknown, now: string) {
  const progress = isRecord(forgotten) && isRecord(forgotten.progress) ? forgotten.progress : {};
  for (const [itemId, given] of Object.entries(progress)) {
    if (!isRecord(given)) continue;
    const { positionSec, durationSec, creditsStartSec, at } = given;
    const position = { positionSec: Number(positionSec) || 0, durationSec: Number(durationSec) || 0 };
    const credits = typeof creditsStartSec === "number" ? { creditsStartSec } : {};
    setPosition(profile, itemId, { ...position, ...credits }, typeof at === "string" ? at : now);
  }
}
