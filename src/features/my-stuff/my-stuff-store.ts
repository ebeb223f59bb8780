import { PATIENCE_MS, type PersonalRowItem } from "vyx-common/models/content";
import type { LocalFirstStore } from "vyx-common/models/local-first";
import {
  type CardRemoval,
  MYSTUFF_TABS,
  type MyStuffTab,
  type MyStuffTabKey,
  ROW_LIMIT,
  type RowContent,
  type RowEdit,
  tabOf,
  withEdits,
  withLocalModel,
} from "vyx-common/models/my-stuff";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import type { ApiClient } from "vyx-common/models/service";

export const SHOWN_TABS: readonly MyStuffTab[] = MYSTUFF_TABS.filter(({ key }) => key !== "history");

/** A row of My list waits this long for the marks that it is shown with. */
export const MARKS_WAIT_MS = 1000;

interface RemovalOutcome {
  ok: boolean;
  /** Response to the removal, which an undo sends back for the same profile. */
  removed?: unknown;
  profileId?: string;
  /** Removed on the device, and synchronised later. */
  onDevice?: boolean;
  /** Another device had removed it already: the service has nothing to bring back. */
  wasGone?: boolean;
}

export type MyStuffToast =
  | { kind: "removed"; removal: CardRemoval; done: Promise<RemovalOutcome>; isFinal?: true }
  | { kind: "failed"; text: "mystuff.removeFailed" | "mystuff.undoFailed"; title: string };

type ByTab<Value> = Readonly<Partial<Record<MyStuffTabKey, Value>>>;

export interface MyStuffState {
  /** As this device sees them; a tab has none until it was read. */
  rows: ByTab<RowContent>;
  failed: ByTab<boolean>;
  refreshing: boolean;
  toast: MyStuffToast | null;
}

export interface MyStuffSources {
  api: Pick<ApiClient, "getPersonalRow" | "removeRowItem" | "restoreRowItem">;
  marks: LocalFirstStore;
  timers: Pick<Timers, "after">;
  onProgressSaved(listener: () => void): Unsubscribe;
  /** Calls back when what a child may see has changed. */
  onOtherRules(listener: () => void): Unsubscribe;
}

export interface MyStuffStore {
  state(): MyStuffState;
  subscribe(listener: () => void): Unsubscribe;
  /** Subscribes to changes made elsewhere; returns a function that unsubscribes. */
  open(): Unsubscribe;
  /** Loads what is shown. What an earlier call has requested counts too: a slow service may be a while with the next. */
  load(): void;
  refresh(): Promise<void>;
  retry(tab: MyStuffTabKey): void;
  remove(tab: MyStuffTabKey, id: string): void;
  undo(): Promise<void>;
  closeToast(): void;
}

/** One response, and the viewer's edits that it doesn't include. */
interface Reading {
  tab: MyStuffTab;
  number: number;
  edits: Map<string, RowEdit>;
  row: RowContent;
}

const NOTHING: RowContent = { items: [], total: 0 };

/** The rows of one profile, and their removals. */
export function createMyStuffStore(sources: MyStuffSources): MyStuffStore {
  const { api, marks, timers } = sources;
  const changes = createListeners();
  let state: MyStuffState = { rows: {}, failed: {}, refreshing: false, toast: null };
  let isOpen = false;

  let readings = 0;
  const running = new Set<Reading>();
  const shown = new Map<MyStuffTabKey, Reading>();
  /** Edits that the service hasn't responded to yet. */
  const waiting: Record<MyStuffTabKey, Map<string, RowEdit>> = {
    list: new Map(),
    continue: new Map(),
    history: new Map(),
  };

  function set(change: Partial<MyStuffState>) {
    state = { ...state, ...change };
    changes.emit();
  }

  function draw(change: Partial<MyStuffState> = {}) {
    const rows = [...shown].map(([tab, { row, edits }]) => [
      tab,
      withLocalModel(tab, withEdits(row, edits), marks),
    ]);
    set({ ...change, rows: Object.fromEntries(rows) });
  }

  const readingsOf = (tab: MyStuffTabKey) =>
    [...running, ...shown.values()].filter((reading) => reading.tab.key === tab);

  /** A response that is still under way may be older than the edit. */
  function edit(tab: MyStuffTabKey, id: string, change: RowEdit | null) {
    for (const { edits } of readingsOf(tab)) {
      if (change) edits.set(id, change);
      else edits.delete(id);
    }
  }

  /**
   * A removal's mark goes once the service has accepted it, while the row that was read before still has the title: an
   * edit keeps it out from then on.
   */
  function followMarks() {
    for (const { kind, op, itemId } of marks.outbox()) {
      if (kind === "myList" && op === "remove") edit("list", itemId, "removed");
    }
    for (const [id, change] of readingsOf("list").flatMap(({ edits }) => [...edits])) {
      const isBack = change === "removed" && marks.has("myList", id);
      if (isBack && !waiting.list.has(id)) edit("list", id, null);
    }
    draw();
  }

  /** Fetches marks that other devices changed. A slow response doesn't hold up the row. */
  const readMarks = () =>
    Promise.race([
      marks.refresh(),
      new Promise((resolve) => timers.after(MARKS_WAIT_MS, () => resolve(false))),
    ]);

  const hasOwnCards = () => marks.items("myList").some((id) => marks.entry("myList", id)?.card);

  async function read(tab: MyStuffTab) {
    const isList = tab.key === "list";
    readings += 1;
    const reading: Reading = { tab, number: readings, edits: new Map(waiting[tab.key]), row: NOTHING };
    running.add(reading);
    if (isList) followMarks();

    const isOver = () => !isOpen || reading.number < (shown.get(tab.key)?.number ?? 0);
    const settle = (failed: boolean) => draw({ failed: { ...state.failed, [tab.key]: failed } });
    /** Shows the list as far as the device has it, unless there is a row already. */
    function showOwn(): boolean {
      if (!isList || !hasOwnCards()) return false;
      // Any response is better, also one to an earlier request.
      if (!shown.has(tab.key)) shown.set(tab.key, { ...reading, number: 0 });
      settle(false);
      return true;
    }
    const stopWaiting = timers.after(PATIENCE_MS, () => !isOver() && showOwn());
    try {
      const options = { limit: ROW_LIMIT, ...(isList && { sort: "added" }) };
      const [{ items, total }] = await Promise.all([
        api.getPersonalRow(tab.rowKey, undefined, options),
        isList && readMarks(),
      ]);
      if (isOver()) return;
      shown.set(tab.key, { ...reading, row: { items, total: total ?? items.length } });
      settle(false);
    } catch {
      const isReadAgain = readingsOf(tab.key).some(({ number }) => number > reading.number);
      if (!isOpen || isReadAgain) return;
      if (!showOwn()) settle(true);
    } finally {
      stopWaiting();
      running.delete(reading);
    }
  }

  const readAll = () => Promise.all(SHOWN_TABS.map(read));

  const retry = (tab: MyStuffTabKey) => void read(tabOf(tab));

  /** Shows an edit at once, and rolls it back when the service refuses. */
  async function send<Response>(
    { tab, card }: CardRemoval,
    change: RowEdit,
    request: () => Promise<Response>,
  ): Promise<{ response: Response } | null> {
    const { id } = card;
    waiting[tab].set(id, change);
    edit(tab, id, change);
    draw();
    try {
      return { response: await request() };
    } catch {
      edit(tab, id, change === "removed" ? null : "removed");
      const text = change === "removed" ? "mystuff.removeFailed" : "mystuff.undoFailed";
      if (isOpen) draw({ toast: { kind: "failed", text, title: card.name } });
      return null;
    } finally {
      waiting[tab].delete(id);
    }
  }

  function failUndo({ name }: PersonalRowItem) {
    if (isOpen) set({ toast: { kind: "failed", text: "mystuff.undoFailed", title: name } });
  }

  function offerNoUndo(removal: CardRemoval) {
    const { toast } = state;
    if (toast?.kind === "removed" && toast.removal === removal) set({ toast: { ...toast, isFinal: true } });
  }

  async function removeAtService(removal: CardRemoval): Promise<RemovalOutcome> {
    const { tab, card } = removal;
    const profileId = marks.owner();
    const sent = await send(removal, "removed", () => api.removeRowItem(tabOf(tab).rowKey, card.id));
    if (!sent) return { ok: false };
    // The mark may have arrived meanwhile.
    if (tab === "list" && marks.owner() === profileId) marks.setMark("myList", card.id, false);
    const wasGone = sent.response === null;
    if (wasGone) offerNoUndo(removal);
    return { ok: true, removed: sent.response, profileId, wasGone };
  }

  function removeOnDevice(removal: CardRemoval): Promise<RemovalOutcome> {
    const { id } = removal.card;
    const versionOf = () => marks.entry("myList", id)?.version;
    const wasAtService = versionOf() !== 0;
    marks.setMark("myList", id, false);
    // Until the removal is synchronised, its mark has the service's version, which is 0 for none.
    if (wasAtService) void marks.refresh().then(() => versionOf() === 0 && offerNoUndo(removal));
    return Promise.resolve({ ok: true, onDevice: true });
  }

  return {
    state: () => state,
    subscribe: changes.add,
    open() {
      isOpen = true;
      const stops = [
        marks.subscribe(followMarks),
        sources.onProgressSaved(() => retry("continue")),
        sources.onOtherRules(draw),
      ];
      return () => {
        isOpen = false;
        for (const stop of stops) stop();
      };
    },
    load: () => void readAll(),
    async refresh() {
      set({ refreshing: true });
      await readAll();
      set({ refreshing: false });
    },
    retry,
    remove(tab, id) {
      const items = state.rows[tab]?.items ?? [];
      const index = items.findIndex((item) => item.id === id);
      const card = items[index];
      if (!card) return;
      const removal: CardRemoval = { tab, card, index };
      const isOwn = tab === "list" && marks.has("myList", id);
      const done = isOwn ? removeOnDevice(removal) : removeAtService(removal);
      set({ toast: { kind: "removed", removal, done } });
    },
    async undo() {
      const { toast } = state;
      if (toast?.kind !== "removed") return;
      set({ toast: null });
      const { removal, done } = toast;
      const { ok, onDevice, removed, profileId, wasGone } = await done;
      if (!ok) return;
      const { tab, card, index } = removal;
      if (wasGone) return failUndo(card);
      if (onDevice) marks.setMark("myList", card.id, true, card);
      else
        await send(removal, { item: card, index }, () =>
          api.restoreRowItem(tabOf(tab).rowKey, card.id, removed, profileId),
        );
    },
    closeToast: () => set({ toast: null }),
  };
}
