import type { ReadContext } from "vyx-common/models/content";
import { isRecord } from "../state/merge";
import type { Profile, ProgressRecord } from "../state/records";
import { removePosition, setMark, setPosition } from "../state/sync";
import { watchedItems } from "./resume-point";

/** What a removal took away, for the viewer to undo. */
export interface RemovedProgress {
  progress: Record<string, ProgressRecord>;
}

/** A card of a series stands for all of its episodes. Null when the row has no such card. */
export function removeFromRow(
  context: ReadContext,
  profile: Profile,
  rowKey: string,
  titleId: string,
  at: string,
): RemovedProgress | "unmarked" | null {
  if (rowKey === "my-list") {
    if (!profile.marks.myList[titleId]?.in) return null;
    setMark(profile, "myList", titleId, false, at);
    return "unmarked";
  }
  const watched = watchedItems(context, profile).filter((item) => item.titleId === titleId);
  if (watched.length === 0) return null;
  const progress = Object.fromEntries(watched.map(({ itemId }) => [itemId, profile.progress[itemId]!]));
  for (const { itemId } of watched) removePosition(profile, itemId, at);
  return { progress };
}

export function restoreToRow(
  profile: Profile,
  rowKey: string,
  titleId: string,
  removed: unknown,
  at: string,
) {
  if (rowKey === "my-list") {
    setMark(profile, "myList", titleId, true, at);
    return;
  }
  const progress = isRecord(removed) && isRecord(removed.progress) ? removed.progress : {};
  for (const [itemId, position] of Object.entries(progress)) {
    if (!isRecord(position)) continue;
    setPosition(
      profile,
      itemId,
      { positionSec: Number(position.positionSec) || 0, durationSec: Number(position.durationSec) || 0 },
      typeof position.at === "string" ? position.at : at,
    );
  }
}
