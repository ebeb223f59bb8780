import {
  type PersonalRow,
  type PersonalRowItem,
  type ReadContext,
  relatedView,
  titleCard,
  titleVisible,
} from "vyx-common/models/content";
import type { Profile } from "../state/records";
import { episodeRef, resumePoints, type Watched, watchedItems } from "./resume-point";

type Row = PersonalRow & { rowKey: string };

function cardOf(
  context: ReadContext,
  titleId: string,
  more: Partial<PersonalRowItem> = {},
): PersonalRowItem[] {
  const title = context.release.titles[titleId];
  return title && titleVisible(context, titleId) ? [{ ...titleCard(context, titleId, title), ...more }] : [];
}

const rowOf = (rowKey: string, items: PersonalRowItem[]): Row => ({ rowKey, items, total: items.length });

function continueRow(context: ReadContext, profile: Profile): Row {
  const items = resumePoints(context, profile).flatMap(({ titleId, episode, positionSec, durationSec }) =>
    cardOf(context, titleId, { ...(episode && { episode }), progress: { positionSec, durationSec } }),
  );
  return rowOf("continue", items);
}

function historyRow(context: ReadContext, profile: Profile): Row {
  const finished = new Map<string, Watched>();
  for (const watched of watchedItems(context, profile)) {
    if (watched.finished && !finished.has(watched.titleId)) finished.set(watched.titleId, watched);
  }
  const items = [...finished.values()].flatMap(({ titleId, itemId, at }) => {
    const episode = episodeRef(context, itemId);
    return cardOf(context, titleId, { ...(episode && { episode }), finishedAt: at });
  });
  return rowOf("history", items);
}

function myListRow(context: ReadContext, profile: Profile, sort?: string | null): Row {
  const items = Object.entries(profile.marks.myList)
    .filter(([, mark]) => mark.in)
    // Of two that were added in the same millisecond, the later one comes first too.
    .reverse()
    .sort(([, one], [, other]) => other.at.localeCompare(one.at))
    .flatMap(([titleId]) => cardOf(context, titleId));
  if (sort === "az") items.sort((one, other) => one.name.localeCompare(other.name, context.viewer.lang));
  if (sort === "year") items.sort((one, other) => (other.year ?? 0) - (one.year ?? 0));
  return rowOf("my-list", items);
}

/** Based on the title that was watched last. */
function becauseRow(context: ReadContext, profile: Profile): Row {
  const [basis] = watchedItems(context, profile).flatMap(({ titleId }) => cardOf(context, titleId));
  const related = basis && relatedView(context, basis.id);
  if (!related) return rowOf("because", []);
  return { ...rowOf("because", [...related.items]), basedOn: { name: basis.name } };
}

export function personalRow(
  context: ReadContext,
  profile: Profile,
  rowKey: string,
  sort?: string | null,
): Row | null {
  if (rowKey === "continue") return continueRow(context, profile);
  if (rowKey === "history") return historyRow(context, profile);
  if (rowKey === "my-list") return myListRow(context, profile, sort);
  return rowKey.startsWith("because") ? becauseRow(context, profile) : null;
}
