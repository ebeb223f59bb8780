import { createListeners, type Timers, type Unsubscribe } from "../ports";
import { createResponseOrder, type MatchList } from "../service";

export const MATCHES_POLL_MS = 30_000;

export type MatchesView = "schedule" | "results";

export interface MatchesState {
  view: MatchesView;
  /** The viewer's choice; without one the service chooses. */
  day?: string;
  list?: MatchList;
  isLoading: boolean;
  hasFailed: boolean;
  isRefreshing: boolean;
}

type Selection = Pick<MatchesState, "view" | "day">;

export interface MatchesStoreOptions {
  getMatches(query: { date?: string; view: MatchesView }, signal: AbortSignal): Promise<MatchList>;
  readCached(): Promise<MatchList | undefined>;
  writeCached(list: MatchList): void;
  timers: Pick<Timers, "every">;
}

const AT_FIRST: MatchesState = { view: "schedule", isLoading: true, hasFailed: false, isRefreshing: false };

/** The matches of one view and day, kept up to date while they are on show. */
export function createMatchesStore({ getMatches, readCached, writeCached, timers }: MatchesStoreOptions) {
  const changes = createListeners();
  const listRequest = createResponseOrder();
  let state = AT_FIRST;
  /** Aborted as soon as another view or day is chosen: responses to earlier requests are dropped. */
  let shown = new AbortController();
  let stopPoll: Unsubscribe = () => {};

  function change(next: Partial<MatchesState>) {
    state = { ...state, ...next };
    changes.emit();
  }

  /** Applies `ended` once there is a result, and `onFailure` too if it is a failure. */
  async function read(ended: Partial<MatchesState>, onFailure: Partial<MatchesState>) {
    const { signal } = shown;
    const { day: date, view } = state;
    const isNewest = listRequest();
    try {
      const list = await getMatches({ date, view }, signal);
      if (signal.aborted) return;
      if (!isNewest()) return change(ended);
      change({ ...ended, list, hasFailed: false });
      writeCached(list);
    } catch {
      if (!signal.aborted) change({ ...ended, ...onFailure });
    }
  }

  const load = () => read({ isLoading: false }, { hasFailed: true });

  /** Reads again in the background what is shown. */
  const reread = () => void read({}, {});

  function stop() {
    shown.abort();
    stopPoll();
  }

  function show(selection: Selection) {
    stop();
    shown = new AbortController();
    change({ ...selection, isLoading: true, isRefreshing: false });
    void load();
    stopPoll = timers.every(MATCHES_POLL_MS, reread);
  }

  function select(selection: Selection) {
    if (selection.view !== state.view || selection.day !== state.day) show(selection);
  }

  async function showCached() {
    const cached = await readCached();
    if (!state.list && cached) change({ list: cached, isLoading: false });
  }

  return {
    state: () => state,
    subscribe: changes.add,
    /** Starts updating the list; returns a function that stops it. */
    open(): Unsubscribe {
      void showCached();
      show({ view: state.view, day: state.day });
      return stop;
    },
    /** The service chooses the day. */
    showView: (view: MatchesView) => select({ view, day: undefined }),
    showDay: (day: string) => select({ view: state.view, day }),
    retry: load,
    reread,
    refresh() {
      change({ isRefreshing: true });
      return read({ isRefreshing: false }, {});
    },
  };
}
