import type { ContentReads, RelatedList, SeasonPage, TitlePage } from "vyx-common/models/content";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { isAbortError } from "vyx-common/models/service";
import { initialSeason, isUnavailable } from "vyx-common/models/title";

export type PageState =
  { status: "loading" | "unavailable" | "error" } | { status: "ready"; page: TitlePage };

export type SeasonState = { status: "loading" | "error" } | { status: "ready"; season: SeasonPage };

export interface TitleState {
  page: PageState;
  /** By number; one without a state wasn't requested yet. */
  seasons: Readonly<Record<number, SeasonState>>;
  /** The number of the season that the viewer chose. */
  chosen?: number;
  related?: RelatedList;
}

/** What to load along with the page. */
export interface TitlePlan {
  /** The first season, also where the main button resumes another. */
  firstSeason: boolean;
  related: boolean;
  /** The season on show stays when the page is read again, though the viewer went on to the next. */
  keepsSeason: boolean;
}

/** `standIn` gets what the device has of it, without the viewer's place, while the service is late. */
type ReadOwn<Name extends "getTitle" | "getSeasonEpisodes", Answer> = (
  standIn: (own: Answer) => void,
  ...args: Parameters<ContentReads[Name]>
) => Promise<Answer>;

export interface TitleSources extends Pick<ContentReads, "getRelatedTitles"> {
  getTitle: ReadOwn<"getTitle", TitlePage>;
  getSeasonEpisodes: ReadOwn<"getSeasonEpisodes", SeasonPage>;
  /** Called with every page before it is shown. */
  notePage(page: TitlePage): void;
}

export interface TitleStore {
  state(): TitleState;
  subscribe(listener: () => void): Unsubscribe;
  /** Loads the title for the current viewer; returns a function that stops all updates. */
  open(): Unsubscribe;
  retry(): void;
  /** Reloads what is shown. A failure changes nothing. */
  reload(): void;
  stopReload(): void;
  choose(season: number): void;
  retrySeason(season: number): void;
}

export const seasonOnShow = (page: TitlePage, chosen: number | undefined): number | undefined =>
  page.seasons.some(({ number }) => number === chosen) ? chosen : initialSeason(page);

export function seasonIn({ seasons }: TitleState, number: number | undefined): SeasonPage | undefined {
  const season = number === undefined ? undefined : seasons[number];
  return season?.status === "ready" ? season.season : undefined;
}

/** The page of one title and its seasons, as far as they were read. */
export function createTitleStore(
  titleId: string,
  { firstSeason, related, keepsSeason }: TitlePlan,
  { getTitle, getSeasonEpisodes, getRelatedTitles, notePage }: TitleSources,
): TitleStore {
  const changes = createListeners();
  let state: TitleState = { page: { status: "loading" }, seasons: {} };
  let visit = new AbortController();
  let refresh = new AbortController();
  /** How many times the page was requested, and which of them gave what is shown. */
  let readings = 0;
  let shownReading = 0;

  function set(change: Partial<TitleState>) {
    state = { ...state, ...change };
    changes.emit();
  }

  const statusOf = (season: number) => state.seasons[season]?.status;
  const setSeason = (season: number, next: SeasonState) =>
    set({ seasons: { ...state.seasons, [season]: next } });

  function forgetSeason(season: number) {
    const { [season]: _, ...seasons } = state.seasons;
    set({ seasons });
  }

  /** What is shown of the season, a failure too, stays until there is something else. */
  async function readSeason(number: number, signal: AbortSignal) {
    if (!statusOf(number)) setSeason(number, { status: "loading" });
    const show = (season: SeasonPage) => setSeason(number, { status: "ready", season });
    try {
      const season = await getSeasonEpisodes(
        (own) => statusOf(number) === "loading" && !signal.aborted && show(own),
        titleId,
        number,
        signal,
      );
      if (!signal.aborted) return show(season);
    } catch (error) {
      if (!signal.aborted && !isAbortError(error)) {
        if (statusOf(number) !== "ready") setSeason(number, { status: "error" });
        return;
      }
    }
    if (statusOf(number) === "loading") forgetSeason(number);
  }

  function retrySeason(season: number) {
    forgetSeason(season);
    void readSeason(season, visit.signal);
  }

  async function readRelated(signal: AbortSignal) {
    try {
      const response = await getRelatedTitles(titleId, signal);
      if (!signal.aborted) set({ related: response });
    } catch {
      // The rail waits for the next time that the page is read.
    }
  }

  /** The season on show, and the first, whose first episode the main button plays until there is one to resume. */
  function wantedSeasons(page: TitlePage) {
    const first = firstSeason || !page.resume ? page.seasons[0]?.number : undefined;
    const onShow = seasonOnShow(page, state.chosen);
    return [...new Set([first, onShow])].filter((season) => season !== undefined);
  }

  function showPage(page: TitlePage, signal: AbortSignal) {
    notePage(page);
    const wanted = wantedSeasons(page);
    // The others are read again once the viewer turns to them.
    const kept = Object.entries(state.seasons).filter(([season]) => wanted.includes(Number(season)));
    set({
      page: { status: "ready", page },
      seasons: Object.fromEntries(kept),
      chosen: keepsSeason ? seasonOnShow(page, state.chosen) : state.chosen,
    });
    for (const season of wanted) void readSeason(season, signal);
    if (related) void readRelated(signal);
  }

  /** An earlier reading may have been cut off before its seasons arrived. */
  function finishSeasons(signal: AbortSignal) {
    const wanted = state.page.status === "ready" ? wantedSeasons(state.page.page) : [];
    for (const season of wanted) if (!state.seasons[season]) void readSeason(season, signal);
  }

  async function readPage(signal: AbortSignal, quiet: boolean) {
    readings += 1;
    const reading = readings;
    const isOver = () => signal.aborted || reading < shownReading;
    function show(page: TitlePage) {
      if (isOver()) return;
      shownReading = reading;
      showPage(page, signal);
    }
    const isMissing = () => state.page.status === "loading" || state.page.status === "error";
    try {
      show(await getTitle((own) => isMissing() && show(own), titleId, signal));
    } catch (error) {
      if (isOver() || isAbortError(error)) return;
      const status = isUnavailable(error) ? "unavailable" : "error";
      const standsIn = status === "error" && state.page.status === "ready";
      if (quiet || standsIn) return finishSeasons(signal);
      set({ page: { status } });
    }
  }

  return {
    state: () => state,
    subscribe: changes.add,
    open() {
      const opened = new AbortController();
      visit = opened;
      void readPage(opened.signal, false);
      return () => opened.abort();
    },
    retry() {
      set({ page: { status: "loading" } });
      void readPage(visit.signal, false);
    },
    reload() {
      refresh.abort();
      refresh = new AbortController();
      void readPage(refresh.signal, true);
    },
    stopReload: () => refresh.abort(),
    choose(season) {
      if (season === state.chosen) return;
      set({ chosen: season });
      if (!state.seasons[season] || state.seasons[season].status === "error") retrySeason(season);
    },
    retrySeason,
  };
}
