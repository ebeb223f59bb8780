/*
 * Builds the store that answers reads from the current owner's model in memory and carries changes
 * to the service in the background. A change made here goes through one helper, which computes new
 * data from the session's and hands it back to be held; what has to be sent also joins the outbox.
 * Ownership decides whose session is current, the synchroniser works on that session, and the
 * stored owners keep the data. Ownership reports changes, which raise a counter and wake the
 * listeners until disposal.
 */
import type { AvailabilityModel } from "../availability";
import { createListeners, type StoragePort, type Timers } from "../ports";
import { DEFAULT_RETRY } from "../service";
import { randomKey } from "./change-key";
import { isGuestsPosition, type TitleRule } from "./guest-merge";
import {
  changeMark,
  changePosition,
  confirmPosition,
  forgetPosition,
  type Moment,
  notePosition,
  type OwnerData,
  takeTitlePage,
} from "./local-changes";
import type { LocalFirstStore } from "./local-first-store";
import { GUEST, type MarkKind, markOf, progressOf } from "./local-model";
import { createOwnership } from "./ownership";
import { createStoredOwners } from "./stored-owners";
import type { SyncApi } from "./sync-pass";
import type { Backoff } from "./sync-retry";
import { createSynchroniser } from "./synchroniser";

export interface LocalFirstOptions {
  storage: StoragePort;
  api: SyncApi;
  timers: Pick<Timers, "now" | "after">;
  availability?: Pick<AvailabilityModel, "featureState" | "onRecovered">;
  /** How many changes wait at most. */
  maxItems: number;
  /** Which of a guest's marks the owner may see; undefined while unknown. Without it, all of them. */
  titleRule?: () => TitleRule | undefined;
  /** Whether the owner may no longer see a title, though they marked it once. */
  isKeptBack?: (titleId: string) => boolean;
  /** Called when the service has taken changes: what it shows of the viewer is new. */
  delivered?: () => void;
  random?: () => number;
  newKey?: () => string;
  retry?: Backoff;
}

const showAll: TitleRule = () => true;

export function createLocalFirstStore(options: LocalFirstOptions): LocalFirstStore {
  const { api, timers, availability, maxItems, delivered, random = Math.random } = options;
  const owners = createStoredOwners(options.storage);
  const listeners = createListeners();
  let changes = 0;
  let disposed = false;

  const ownership = createOwnership({
    owners,
    maxItems,
    newKey: options.newKey ?? (() => randomKey(random)),
    titleRule: options.titleRule ?? (() => showAll),
    changed() {
      changes += 1;
      if (!disposed) listeners.emit();
    },
    // The synchroniser is created below, since it needs ownership; this may run only after that,
    // or the access throws.
    taken: () => sync.restart(),
  });
  const backoff = options.retry ?? DEFAULT_RETRY;
  const sync = createSynchroniser({ api, ownership, timers, availability, random, backoff, delivered });

  const model = () => ownership.session().data().model;
  const has = (kind: MarkKind, itemId: string) => markOf(model(), kind, itemId)?.in ?? false;

  // Reads and holds on the same session, so a change can't be computed from one owner's data and
  // held under another. The time is taken once, for model and outbox alike.
  function change(next: (data: OwnerData, moment: Moment) => OwnerData) {
    const session = ownership.session();
    const at = new Date(timers.now()).toISOString();
    session.hold(next(session.data(), { at, enqueue: session.enqueue }));
  }

  const setMark: LocalFirstStore["setMark"] = (kind, itemId, isIn, card) =>
    change((data, moment) => changeMark(data, { kind, itemId, isIn, card }, moment));

  // Sends first, so that what is then read can already include the changes made here.
  async function recover() {
    await sync.flush();
    await sync.refresh();
  }

  const stopFollowing = availability?.onRecovered(() => void recover());

  return {
    owner: () => ownership.session().owner,
    setOwner: ownership.setOwner,
    // Releasing keeps what the service has yet to receive; remove keeps nothing.
    forget: (profileIds) => profileIds.forEach(owners.release),
    remove: (profileIds) => profileIds.forEach(owners.remove),
    has,
    // Newest first. Times are parsed because text can mislead: 18:00:00Z and 18:00:00.000Z are one
    // moment but differ as strings.
    items: (kind) =>
      Object.entries(model()[kind])
        .filter(([, mark]) => mark.in)
        .sort(([, one], [, other]) => Date.parse(other.at) - Date.parse(one.at))
        .map(([itemId]) => itemId),
    entry(kind, itemId) {
      const mark = markOf(model(), kind, itemId);
      // The mark itself stays visible to callers; only the card is withheld.
      if (!mark?.card || !options.isKeptBack?.(itemId)) return mark;
      const { card: _, ...bare } = mark;
      return bare;
    },
    setMark,
    toggle(kind, itemId, card) {
      const isIn = !has(kind, itemId);
      setMark(kind, itemId, isIn, card);
      return isIn;
    },
    progress(itemId) {
      const progress = progressOf(model(), itemId);
      return progress?.removed ? undefined : progress;
    },
    // Unlike progress, a forgotten item still has a place: second 0, with the time of its entry.
    place(itemId) {
      const data = ownership.session().data();
      const progress = progressOf(data.model, itemId);
      if (!progress) return undefined;
      const { at, removed, positionSec, finished = false } = progress;
      return {
        sec: removed ? 0 : positionSec,
        at: Date.parse(at),
        isEnd: finished,
        isGuests: isGuestsPosition(data, itemId),
      };
    },
    // Covers positions in the outbox and noted ones not yet confirmed. An episode e1 of title t1
    // is found under either id.
    hasUnsentPlace(titleId) {
      const { outbox } = ownership.session().data();
      const unconfirmed = Object.entries(model().progress).filter(([, { isUnconfirmed }]) => isUnconfirmed);
      return [
        ...outbox.items.filter(({ kind }) => kind === "progress"),
        ...unconfirmed.map(([itemId, { titleId: of }]) => ({ itemId, titleId: of })),
      ].some((place) => place.itemId === titleId || place.titleId === titleId);
    },
    // Gives a check that turns true once this session's reads go beyond their count at the call;
    // for a guest it is true at once.
    followPlaces() {
      const session = ownership.session();
      const { reads } = session;
      return () => session.owner === GUEST || session.reads > reads;
    },
    isForgotten: (itemId) => progressOf(model(), itemId)?.removed ?? false,
    saveProgress: (itemId, position) =>
      change((data, moment) => changePosition(data, itemId, position, moment)),
    // For a profile only the time is passed on, not enqueue, so the position is held as noted and
    // doesn't join the outbox here.
    noteProgress(itemId, position) {
      const { owner } = ownership.session();
      change((data, moment) =>
        // A guest's position is never sent.
        owner === GUEST
          ? changePosition(data, itemId, position, moment)
          : notePosition(data, itemId, position, moment.at),
      );
    },
    confirmProgress(itemId) {
      ownership.session().revision += 1;
      change((data) => confirmPosition(data, itemId));
    },
    removeProgress: (itemId) => change((data, moment) => forgetPosition(data, itemId, moment)),
    noteTitlePage(page) {
      const session = ownership.session();
      // The device's own pages have no marks.
      if (session.owner === GUEST || !page.versions) return;
      session.revision += 1;
      // Only the time is handed over: the page came from the service, so nothing needs sending
      // back.
      change((data, { at }) => takeTitlePage(data, page, at));
    },
    noteTransition: () => void sync.flush(),
    loaded: async () => ownership.switching(),
    flush: sync.flush,
    refresh: sync.refresh,
    recover,
    outbox: () => ownership.session().data().outbox.items,
    subscribe: listeners.add,
    // A number that rises with each reported change, so two equal snapshots mean no change between
    // them.
    snapshot: () => changes,
    // The synchroniser goes first, as its last answers can still cause writes.
    async settled() {
      await sync.idle();
      await owners.written();
    },
    // The flag is set first so that changes during the later steps wake no listener.
    dispose() {
      disposed = true;
      stopFollowing?.();
      sync.stop();
      ownership.dispose();
      owners.close();
    },
  };
}
