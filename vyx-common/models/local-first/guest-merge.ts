import type { OwnerData } from "./local-changes";
import {
  isEarlier,
  type LocalModel,
  type Mark,
  markOf,
  type Progress,
  positionFields,
  progressOf,
  SET_KINDS,
  withMark,
  withProgress,
} from "./local-model";
import { type Enqueue, emptyOutbox, type Outbox } from "./outbox";

/** Whether a viewer may see a title. */
export type TitleRule = (titleId: string) => boolean;

const isEmpty = (model: LocalModel) =>
  Object.values(model).every((entries) => Object.keys(entries).length === 0);

function filtered<Entry>(
  entries: Readonly<Record<string, Entry>>,
  keep: (itemId: string, entry: Entry) => boolean,
): Record<string, Entry> {
  return Object.fromEntries(Object.entries(entries).filter(([itemId, entry]) => keep(itemId, entry)));
}

/** What is on, of the titles that `rule` names. */
function marked({ myList, favourite, like, progress }: LocalModel, rule: TitleRule): LocalModel {
  const isOn = (itemId: string, mark: Mark) => mark.in && rule(itemId);
  const isKept = (itemId: string, { removed, titleId }: Progress) => !removed && rule(titleId ?? itemId);
  return {
    myList: filtered(myList, isOn),
    favourite: filtered(favourite, isOn),
    like: filtered(like, isOn),
    progress: filtered(progress, isKept),
  };
}

function merged(profile: OwnerData, guest: LocalModel, enqueue: Enqueue): OwnerData {
  let { model, outbox } = profile;
  for (const kind of SET_KINDS) {
    for (const [itemId, mark] of Object.entries(guest[kind])) {
      const { at } = mark;
      const old = markOf(model, kind, itemId);
      const card = mark.card ?? old?.card;
      model = withMark(model, kind, itemId, {
        in: true,
        version: old?.version ?? 0,
        at,
        ...(card && { card }),
      });
      if (old?.in) continue;
      outbox = enqueue(outbox, { kind, op: "add", itemId, baseVersion: 0, at, fromGuest: true });
    }
  }
  for (const [itemId, progress] of Object.entries(guest.progress)) {
    const old = progressOf(model, itemId);
    if (old && !old.removed && !isEarlier(old.at, progress.at)) continue;
    const { at } = progress;
    model = withProgress(model, itemId, { ...progress, version: old?.version ?? 0 });
    outbox = enqueue(outbox, {
      kind: "progress",
      op: "set",
      itemId,
      baseVersion: 0,
      at,
      ...positionFields(progress),
      fromGuest: true,
    });
  }
  return { model, outbox: { ...outbox, guestMerge: true } };
}

/** The guest's marks and positions, held out to the next profile. */
export const offered = (guest: OwnerData): OwnerData =>
  guest.outbox.guestMerge || isEmpty(marked(guest.model, () => true))
    ? guest
    : { ...guest, outbox: { ...guest.outbox, guestMerge: true } };

/**
 * Gives a profile what it may see of what the guest marked. The rest stays the guest's, for another profile. What was
 * taken is kept in the guest's storage too, until the service has it.
 */
export function handOver(guest: OwnerData, profile: OwnerData, mayShow: TitleRule, enqueue: Enqueue) {
  const taken = marked(guest.model, mayShow);
  if (isEmpty(taken)) return { guest, profile };
  const left = marked(guest.model, (titleId) => !mayShow(titleId));
  return {
    profile: merged(profile, taken, enqueue),
    guest: isEmpty(left)
      ? { ...guest, outbox: emptyOutbox() }
      : { model: left, outbox: { ...emptyOutbox(), guestMerge: true as const } },
  };
}

export const guestMergeEnded = ({ guestMerge, items }: Outbox): boolean =>
  guestMerge === true && !items.some(({ state, fromGuest }) => state === "queued" && fromGuest);

export function withoutGuestMerge({ v, items }: Outbox): Outbox {
  return { v, items: items.map(({ fromGuest, ...item }) => item) };
}
