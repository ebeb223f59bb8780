import type { OwnerData } from "./local-changes";
import {
  isGuestAhead,
  type LocalModel,
  markOf,
  positionFields,
  progressOf,
  SET_KINDS,
  withMark,
  withProgress,
} from "./local-model";
import { type Choice, changeEntries, type Held, isEmptyModel, onlyEntries } from "./model-entries";
import { type Enqueue, emptyOutbox, isSameTarget, type Outbox } from "./outbox";

/** Whether a viewer may see a title. */
export type TitleRule = (titleId: string) => boolean;

/** On, and not yet with a profile. */
const isLeft = (held: Held) => !held.isTaken && ("in" in held ? held.in : !held.removed);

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
      outbox = enqueue(outbox, { kind, op: "add", itemId, baseVersion: 0, at, fromGuest: true });
    }
  }
  for (const [itemId, { takenBy, ...progress }] of Object.entries(guest.progress)) {
    const old = progressOf(model, itemId);
    const isAhead = !old || old.removed || isGuestAhead(progress, old);
    const target = { kind: "progress", itemId } as const;
    if (!isAhead && outbox.items.some((item) => isSameTarget(item, target))) continue;
    const { at } = progress;
    if (isAhead) model = withProgress(model, itemId, { ...progress, version: old?.version ?? 0 });
    // In any case: the account's place may be another by now, and is compared once the service has told it.
    outbox = enqueue(outbox, {
      ...target,
      op: "set",
      baseVersion: 0,
      at,
      ...positionFields(progress),
      fromGuest: true,
    });
  }
  return { model, outbox: { ...outbox, guestMerge: true } };
}

/** Whether a position came from a guest, and has yet to be compared with the account's. */
export const isGuestsPosition = ({ model, outbox }: OwnerData, itemId: string): boolean =>
  !progressOf(model, itemId)?.isUnconfirmed &&
  outbox.items.findLast((item) => isSameTarget(item, { kind: "progress", itemId }))?.fromGuest === true;

/** Offers the guest's remaining data to the next profiles. */
export function offered(guest: OwnerData): OwnerData {
  const isOffer = !isEmptyModel(onlyEntries(guest.model, isLeft));
  if (isOffer === (guest.outbox.guestMerge ?? false)) return guest;
  return { ...guest, outbox: isOffer ? { ...emptyOutbox(), guestMerge: true } : emptyOutbox() };
}

const handed = (
  { model, outbox }: OwnerData,
  isTheirs: Choice,
  change: Pick<Held, "takenBy" | "isTaken">,
): OwnerData =>
  offered({
    model: changeEntries(model, (entry, ...target) =>
      isTheirs(entry, ...target) ? { ...entry, ...change } : entry,
    ),
    outbox,
  });

interface Taker {
  owner: string;
  data: OwnerData;
  mayShow: TitleRule;
  enqueue: Enqueue;
}

interface Handover {
  /** To be stored in this order: wherever the process ends, the profile gets its share, and nobody else does. */
  promised: OwnerData;
  profile: OwnerData;
  given: OwnerData;
}

/**
 * Gives a profile what it may see of what the guest marked. The rest waits for another profile. What was taken stays
 * in the guest's storage too, until the service has it.
 */
export function handOver(guest: OwnerData, { owner, data, mayShow, enqueue }: Taker): Handover | undefined {
  const isTheirs: Choice = (held, itemId) =>
    isLeft(held) &&
    (held.takenBy ?? owner) === owner &&
    mayShow(("titleId" in held && held.titleId) || itemId);
  const share = onlyEntries(guest.model, isTheirs);
  if (isEmptyModel(share)) return undefined;
  return {
    promised: handed(guest, isTheirs, { takenBy: owner }),
    profile: merged(data, share, enqueue),
    given: handed(guest, isTheirs, { takenBy: owner, isTaken: true }),
  };
}

/** The guest's data without what a profile has taken over. */
export const withoutTaken = ({ model, outbox }: OwnerData): OwnerData => ({
  model: onlyEntries(model, ({ isTaken }) => !isTaken),
  outbox,
});

/** The guest's data without what a profile was to have. */
export const withoutLeftTo = (profile: string, { model, outbox }: OwnerData): OwnerData => ({
  model: onlyEntries(model, ({ takenBy }) => takenBy !== profile),
  outbox,
});

/** The guest's data as the next start needs it while these profiles couldn't be stored. */
export const keptFor = (profiles: ReadonlySet<string>, { model, outbox }: OwnerData): OwnerData => {
  const isLost: Choice = ({ takenBy = "", isTaken }) => isTaken === true && profiles.has(takenBy);
  return handed({ model, outbox }, isLost, { isTaken: undefined });
};

export const guestMergeEnded = ({ guestMerge, items }: Outbox): boolean =>
  guestMerge === true && !items.some(({ state, fromGuest }) => state === "queued" && fromGuest);

/** What the service has yet to settle stays a guest's. */
export const withoutGuestMerge = ({ v, items }: Outbox): Outbox => ({ v, items });
