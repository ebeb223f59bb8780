import type { GuideSpan } from "../content";

/** The programmes with a reminder, in the guides or in the list. */
export function remindedIds(
  guides: readonly (GuideSpan | null)[],
  reminders: readonly { id: string }[] | null,
): Set<string> {
  const ids = new Set(reminders?.map(({ id }) => id));
  for (const guide of guides) {
    for (const { programmes } of guide?.channels ?? []) {
      for (const { id, reminder } of programmes) if (reminder) ids.add(id);
    }
  }
  return ids;
}
