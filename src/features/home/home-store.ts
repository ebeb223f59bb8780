import { contentVersionMoved } from "vyx-common/models/app-config";
import type { AppCache } from "vyx-common/models/cache";
import type { ContentReads } from "vyx-common/models/content";
import {
  type PersonalRowStates,
  personalRowKeys,
  type ShownScreen,
  screenEndsAt,
  withChannelsOf,
} from "vyx-common/models/home";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import { createResponseOrder, isAbortError, screenQueryString } from "vyx-common/models/service";
import type { Occasion } from "../../app/freshness";
import { applyNow, atTransition, fitting, HOME_ROUTE, type HomeViewer, homeQuery } from "./shown-home";

export interface HomeSources {
  reads: Pick<ContentReads, "getScreen" | "getPersonalRow">;
  cache: Pick<AppCache, "readCachedHomeScreen" | "writeCachedHomeScreen">;
  clock: Pick<Timers, "now">;
  /** The newest screen on the device, given the cached copy. */
  held(stored: unknown, viewer: HomeViewer): ShownScreen | undefined;
  /** The screen that a screen transition has made current, unless it is no newer than `shown`. */
  promoted(to: string, viewer: HomeViewer, shown: ShownScreen | undefined): ShownScreen | undefined;
  /** Called when the service sends another audience's screen: the viewer's rules have changed. */
  onOtherRules(): void;
}

export interface HomeState {
  current?: ShownScreen;
  rows: PersonalRowStates;
  genre: string | null;
  /** The last request for the screen failed, or has nobody to respond to it. */
  error: boolean;
  refreshing: boolean;
}

export interface HomeStore {
  state(): HomeState;
  subscribe(listener: () => void): Unsubscribe;
  /** Starts fetching what is shown; returns a function that stops it. */
  start(): Unsubscribe;
  follow(viewer: HomeViewer): void;
  setGenre(genre: string | null): void;
  /** Settles with the request and never fails. An explicit request is shown at once. */
  fetchScreen(signal?: AbortSignal, explicit?: boolean): Promise<void>;
  fetchRow(rowKey: string, signal?: AbortSignal): Promise<void>;
  refresh(): Promise<void>;
  /** The service can't be reached. Its response may still come. */
  outage(): void;
  /** Reloads the personal rows; their cards stay up meanwhile. */
  rereadRows(): void;
  /** Reloads the rows; the screen too after a recovery or a failure, and once a programme on it has ended. */
  reread(occasion: Occasion): void;
  transition(to: string): void;
}

/** Differs when the viewer's rules do. */
const viewerKey = (viewer: HomeViewer) => screenQueryString({ ...homeQuery(viewer), v: undefined });

const blockedFor = ({ policy }: HomeViewer) => policy?.blockedTitleIds?.join() ?? "";

/** Holds a viewer's home: its screen, a newer one that waits for a transition, and the personal rows. */
export function createHomeStore(sources: HomeSources, first: HomeViewer, atHand?: ShownScreen): HomeStore {
  const { reads, cache, clock, held, promoted, onOtherRules } = sources;
  const changes = createListeners();
  let viewer = first;
  let state: HomeState = {
    current: atHand,
    rows: {},
    genre: null,
    error: false,
    refreshing: false,
  };
  let parked: ShownScreen | undefined;
  let isStarted = false;
  /** For whom the screen was asked; nobody while the viewer isn't ready. */
  let askedFor: string | undefined;
  let seenVersion: number | undefined;
  const screenRequest = createResponseOrder();
  let screenRun = new AbortController();
  let rowsRun = new AbortController();
  /** The screen whose rows were requested. */
  let rowsOf: ShownScreen | undefined;
  /** By row: the order of its responses, and its last request, the only one whose failure shows. */
  const rowRequests = new Map<string, ReturnType<typeof createResponseOrder>>();
  const lastRequests = new Map<string, () => boolean>();

  const shownNow = () => fitting(state.current, viewer);
  const isReady = (rowKey: string) => state.rows[rowKey]?.status === "ready";

  function set(change: Partial<HomeState>) {
    state = { ...state, ...change };
    changes.emit();
  }

  const setRow = (rowKey: string, row: PersonalRowStates[string]) =>
    set({ rows: { ...state.rows, [rowKey]: row } });

  function requestOf(rowKey: string) {
    const request = rowRequests.get(rowKey) ?? createResponseOrder();
    rowRequests.set(rowKey, request);
    return request;
  }

  async function fetchRow(rowKey: string, signal?: AbortSignal) {
    const asked = viewerKey(viewer);
    const isNewest = requestOf(rowKey)();
    lastRequests.set(rowKey, isNewest);
    const isWanted = () => isStarted && !signal?.aborted && viewerKey(viewer) === asked;

    if (!isReady(rowKey)) setRow(rowKey, { status: "loading" });
    try {
      const row = await reads.getPersonalRow(rowKey, signal);
      if (!isWanted() || !isNewest()) return;
      setRow(rowKey, { status: "ready", row });
    } catch (error) {
      const isLast = lastRequests.get(rowKey) === isNewest;
      if (isWanted() && isLast && !isAbortError(error) && !isReady(rowKey)) {
        setRow(rowKey, { status: "error" });
      }
    }
  }

  function fetchRows(rowKeys: readonly string[], signal?: AbortSignal) {
    for (const rowKey of rowKeys) void fetchRow(rowKey, signal);
  }

  function rereadRows() {
    const shown = shownNow();
    if (isStarted && shown) fetchRows(personalRowKeys(shown.screen), rowsRun.signal);
  }

  /** Requests the rows of the screen on show once. */
  function settleRows() {
    const shown = shownNow();
    if (!isStarted || shown === rowsOf) return;
    rowsOf = shown;
    rowsRun.abort();
    rowsRun = new AbortController();
    rereadRows();
  }

  function show(next: ShownScreen) {
    set({ current: next });
    settleRows();
  }

  async function fetchScreen(signal?: AbortSignal, explicit = true) {
    const asked = viewer;
    if (!asked.ready) return;
    const isNewest = screenRequest();
    const isWanted = () => isStarted && !signal?.aborted && viewerKey(viewer) === viewerKey(asked);
    try {
      const screen = await reads.getScreen("home", homeQuery(asked), signal);
      if (!isWanted()) return;
      const owner = asked.profile?.id;
      const incoming = { screen, receivedAt: clock.now(), ...(owner && { fetchedFor: owner }) };
      if (!fitting(incoming, viewer)) return onOtherRules();
      const isCurrent = isNewest();
      if (isCurrent) void cache.writeCachedHomeScreen(screen, owner);
      // Where a newer response came first, it may still wait, and the viewer asked for it.
      const newest = isCurrent ? incoming : parked;
      if (!newest) return;
      const shown = shownNow();
      const isWaiting = shown && !applyNow({ explicit, shown, incoming: newest });
      parked = isWaiting ? newest : undefined;
      set({ error: false });
      show(isWaiting ? withChannelsOf(shown, newest) : newest);
    } catch (error) {
      if (isWanted() && !isAbortError(error)) set({ error: true });
    }
  }

  async function reread(occasion: Occasion) {
    if (occasion === "opened" || (occasion === "content" && shownNow())) return;
    const endsAt = state.current && screenEndsAt(state.current);
    const hasEnded = endsAt !== undefined && clock.now() >= endsAt;
    if (occasion === "ended" && !hasEnded) return;
    // Who comes back to yesterday's programmes gets today's home, also where the content is newer by now.
    const explicit = occasion === "recovered" || occasion === "content" || (occasion === "back" && hasEnded);
    const rowsBefore = rowsOf;
    if (explicit || hasEnded || state.error) await fetchScreen(undefined, explicit);
    // Another screen has requested its rows already.
    if (rowsOf === rowsBefore) rereadRows();
  }

  async function begin(signal: AbortSignal) {
    parked = undefined;
    set({ genre: null });
    const stored = await cache.readCachedHomeScreen();
    if (signal.aborted) return;
    const atHandNow = shownNow() ? undefined : held(stored, viewer);
    if (atHandNow) show(atHandNow);
    await fetchScreen(signal, false);
  }

  function follow(next: HomeViewer) {
    const isAnother = viewerKey(next) !== viewerKey(viewer);
    const hasOtherBlocks = blockedFor(next) !== blockedFor(viewer);
    viewer = next;
    if (isAnother) {
      set({ rows: {}, error: false });
      rowsOf = undefined;
    }
    const isNewVersion =
      next.contentVersion !== undefined && contentVersionMoved(seenVersion, next.contentVersion);
    seenVersion = next.contentVersion ?? seenVersion;

    const askFor = next.ready ? viewerKey(next) : undefined;
    if (askFor !== askedFor) {
      askedFor = askFor;
      screenRun.abort();
      screenRun = new AbortController();
      if (askFor !== undefined) void begin(screenRun.signal);
    } else if (next.ready && (isNewVersion || hasOtherBlocks)) {
      void fetchScreen(undefined, false);
    }
    settleRows();
  }

  return {
    state: () => state,
    subscribe: changes.add,
    start() {
      isStarted = true;
      return () => {
        isStarted = false;
        askedFor = undefined;
        rowsOf = undefined;
        screenRun.abort();
        rowsRun.abort();
      };
    },
    follow,
    setGenre: (genre) => set({ genre }),
    fetchScreen,
    fetchRow,
    async refresh() {
      set({ refreshing: true });
      await fetchScreen();
      set({ refreshing: false });
    },
    outage() {
      if (!shownNow()) set({ error: true });
    },
    rereadRows,
    reread: (occasion) => void reread(occasion),
    transition(to) {
      const shown = shownNow();
      const waiting = fitting(parked, viewer);
      const next = atTransition({ to, shown, waiting, promoted: promoted(to, viewer, shown) });
      if (to !== HOME_ROUTE) parked = undefined;
      if (next) show(next);
    },
  };
}
