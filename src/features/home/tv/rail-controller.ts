import type { CardItem } from "vyx-common/models/home";
import type { Unsubscribe } from "vyx-common/models/ports";
import type { ScrollOrigin } from "vyx-common/tv";
import { steadyTimers } from "../../../platform/timers";
import { requestFocus } from "../../../tv/focus-request";
import type { FocusView } from "../../../tv/focus-target";
import { tvCardSize } from "../../../tv/rail/card-size";
import { largestRailOffset, pageScrollY, railScrollX } from "../../../tv/rail/scroll-offset";
import { nativeScrollX, scrollOrigin } from "../../../tv/reading-direction";
import type { TvWindow } from "../../../tv/tv-size";
import { formerCols } from "../../../ui/cards/former-cols";
import { createHoldTracker } from "./hold-tracker";
import { colOf, focusKey, type HomeFocusTarget, sameFocus } from "./home-focus-target";
import { rowFocusables, rowOf, type TvHomeLayout, type TvRailRow } from "./home-layout";

interface Scroller {
  scrollTo(to: { x?: number; y?: number; animated?: boolean }): void;
}

export type ViewCallback = (view: FocusView | null) => void;

export interface RailControllerOptions {
  /** Between two cards. */
  gap: number;
  /** At both ends of a rail. */
  padding: number;
  /** Kept free above and below the focused row. */
  inset: number;
  window?: () => TvWindow;
  rtl?: () => boolean;
  now?: () => number;
  focus?: (view: FocusView) => boolean;
  origin?: ScrollOrigin;
  /** Whether rows need zones of their own to be entered. No effect: the platform finds its way between them. */
  entryZones?: boolean;
}

export interface RailController {
  /** The same callback for the same element, so that its view stays attached between renders. */
  nodeRef(target: HomeFocusTarget, initial: HomeFocusTarget | null, onInitial?: ViewCallback): ViewCallback;
  /** Finds the element's view when it is used. */
  targetOf(target: HomeFocusTarget): { readonly current: FocusView | null };
  rowLayout(id: string, y: number, height: number): void;
  trackRef(id: string, scroller: Scroller | null): void;
  trackWidth(id: string, width: number): void;
  zoneOf(id: string): Record<string, never>;
  pageRef(scroller: Scroller | null): void;
  pageViewport(height: number): void;
  pageContent(height: number): void;
  pageScrolled(offset: number): void;
  /** Returns what takes focus where the focused element has gone away. */
  sync(layout: TvHomeLayout): FocusView | undefined;
  layout(): TvHomeLayout;
  focus(): HomeFocusTarget | null;
  /**
   * Where among the cards that a rail has now, or is about to have, the focused one is, or else the one that takes its
   * place.
   */
  focusedCol(id: string, items: readonly CardItem[]): number | undefined;
  /** The row that has focus; -1 for the header above the rows. */
  row(): number;
  /** Called when another row takes focus. */
  onRow(listener: (row: number) => void): Unsubscribe;
  /** To be called at every focus event of the home. */
  focused(layout: TvHomeLayout, target: HomeFocusTarget): void;
}

const NO_ZONE: Record<string, never> = {};

/** No page scrolls longer than this. */
const LONGEST_SCROLL_MS = 1500;

/** Follows the focus engine: scrolls to what has focus, and hurries along a rail while a key is held. */
export function createRailController(options: RailControllerOptions): RailController {
  const { gap, padding, inset, window, rtl = () => false, now = steadyTimers.now } = options;
  const { focus = requestFocus, origin = scrollOrigin() } = options;

  const views = new Map<string, FocusView>();
  const viewCallbacks = new Map<string, ViewCallback>();
  const rowBoxes = new Map<string, { y: number; height: number }>();
  const tracks = new Map<string, { scroller: Scroller | null; width: number }>();
  const page = { scroller: null as Scroller | null, offset: 0, viewport: 0, content: 0 };
  /** Where the page is going, or was lately. */
  let glide = { to: 0, until: Number.NEGATIVE_INFINITY };
  const hold = createHoldTracker();

  let layout: TvHomeLayout = { rows: [], initial: null };
  let current: HomeFocusTarget | null = null;
  let currentRow = 0;
  const rowListeners = new Set<(row: number) => void>();
  let isHeld = false;
  /** The card that the controller itself has sent focus to. */
  let pendingJump: string | null = null;

  const trackOf = (id: string) => tracks.get(id) ?? { scroller: null, width: 0 };

  /** On its way the page still reports offsets of an earlier move: a quick key would take one for its place. */
  const restingOffset = () => (now() < glide.until ? glide.to : page.offset);

  function scrollPage(y: number, animated: boolean) {
    if (y === restingOffset()) return;
    page.scroller?.scrollTo({ y, animated });
    page.offset = y;
    glide = { to: y, until: now() + LONGEST_SCROLL_MS };
  }

  function scrollRail({ id, shape, items }: TvRailRow, col: number, animated: boolean) {
    const { scroller, width } = trackOf(id);
    if (!scroller || width <= 0) return;
    const track = { count: items.length, itemWidth: tvCardSize(shape, window?.()).width, gap, padding };
    const offset = railScrollX({ ...track, col, viewport: width });
    const direction = rtl() ? "rtl" : "ltr";
    const x = nativeScrollX(offset, largestRailOffset(track, width), direction, origin);
    scroller.scrollTo({ x, animated });
  }

  function showRow(id: string, index: number, animated: boolean) {
    const box = rowBoxes.get(id);
    if (!box || page.viewport <= 0) return;
    const place = { ...page, current: restingOffset(), top: box.y, height: box.height, inset };
    scrollPage(pageScrollY({ ...place, first: index === 0 }), animated);
  }

  function show(shown: TvHomeLayout, target: HomeFocusTarget, animated: boolean) {
    const index = rowOf(shown, target);
    if (index === undefined) return scrollPage(0, animated);
    const row = shown.rows[index];
    if (!row) return;
    showRow(row.id, index, animated);
    if (row.kind === "rail") scrollRail(row, colOf(target), animated);
  }

  /** The engine has moved focus by one card; the rest of the step is the controller's. */
  function jumpOn(row: number, items: number, col: number, by: number) {
    const ahead = Math.min(items - 1, Math.max(0, col + by));
    const target: HomeFocusTarget = { target: "railItem", row, col: ahead };
    const view = ahead === col ? undefined : views.get(focusKey(target));
    // The focus event may come before the request returns.
    pendingJump = view ? focusKey(target) : null;
    if (view && !focus(view)) pendingJump = null;
  }

  function noteRow(row = -1) {
    if (row === currentRow) return;
    currentRow = row;
    for (const listener of rowListeners) listener(row);
  }

  function focused(shown: TvHomeLayout, target: HomeFocusTarget) {
    const previous = current;
    current = target;
    noteRow(rowOf(shown, target));
    const isLanding = focusKey(target) === pendingJump;
    pendingJump = null;
    if (isLanding) return show(shown, target, !isHeld);

    const isAlongRail =
      target.target === "railItem" &&
      previous?.target === "railItem" &&
      previous.row === target.row &&
      previous.col !== target.col;
    const row = isAlongRail ? shown.rows[target.row] : undefined;
    if (!isAlongRail || row?.kind !== "rail") {
      hold.reset();
      isHeld = false;
      return show(shown, target, true);
    }
    const sign = target.col > previous.col ? 1 : -1;
    const move = hold.move(sign > 0 ? "end" : "start", now());
    isHeld = move.held;
    show(shown, target, !isHeld);
    if (move.step > 1) jumpOn(target.row, row.items.length, target.col, sign * (move.step - 1));
  }

  /** Sizes change, and rows come and go above the focused one, which stays in sight. */
  function keepInSight() {
    const index = current ? rowOf(layout, current) : undefined;
    const row = index === undefined ? undefined : layout.rows[index];
    if (row && index !== undefined) showRow(row.id, index, false);
  }

  /** The page is measured after its rows, and can't scroll to them before. A covered home has no sizes. */
  function pageResized({ viewport = 0, content = 0 }: { viewport?: number; content?: number }) {
    const isSame = [0, page.viewport].includes(viewport) && [0, page.content].includes(content);
    if (isSame) return;
    page.viewport = viewport || page.viewport;
    page.content = content || page.content;
    keepInSight();
  }

  /** What becomes of the card with focus when its rail gets other cards: the next one takes the place of one that goes. */
  function follow(id: string, items: readonly CardItem[]) {
    const row = current?.target === "railItem" ? layout.rows[current.row] : undefined;
    if (!current || row?.kind !== "rail" || row.id !== id) return undefined;
    const col = formerCols(row.items, items).indexOf(colOf(current));
    const hasGone = col < 0;
    return { hasGone, col: hasGone ? Math.min(colOf(current), items.length - 1) : col };
  }

  /**
   * Focus stays on its card and in its row when they change places. From a card that goes away, it goes to the one that
   * takes its place; from a row, and from a tile in place of cards, to the first control there.
   */
  function sync(next: TvHomeLayout): FocusView | undefined {
    const index = current ? rowOf(layout, current) : undefined;
    const row = index === undefined ? undefined : layout.rows[index];
    const keptIndex = next.rows.findIndex(({ id }) => id === row?.id);
    const nextIndex = keptIndex < 0 ? Math.min(index ?? 0, next.rows.length - 1) : keptIndex;
    const nextRow = next.rows[nextIndex];
    const card = nextRow?.kind === "rail" ? follow(nextRow.id, nextRow.items) : undefined;
    layout = next;
    if (!current || !row || !nextRow) return undefined;

    const isRowKept = keptIndex >= 0 && nextRow.kind === row.kind;
    const hasMoved = card !== undefined && card.col !== colOf(current);
    if (card) current = { target: "railItem", row: nextIndex, col: card.col };
    else if (!isRowKept) current = rowFocusables(nextRow, nextIndex)[0] ?? current;
    else if ("row" in current) current = { ...current, row: nextIndex };
    noteRow(nextIndex);
    if (hasMoved) show(layout, current, false);
    return isRowKept && !card?.hasGone ? undefined : views.get(focusKey(current));
  }

  function viewCallback(key: string, onInitial?: ViewCallback): ViewCallback {
    return (view) => {
      if (view) views.set(key, view);
      else views.delete(key);
      onInitial?.(view);
    };
  }

  return {
    nodeRef(target, initial, onInitial) {
      const key = focusKey(target);
      const isInitial = onInitial !== undefined && sameFocus(target, initial);
      const cacheKey = `${key}|${isInitial ? 1 : 0}`;
      const callback = viewCallbacks.get(cacheKey) ?? viewCallback(key, isInitial ? onInitial : undefined);
      viewCallbacks.set(cacheKey, callback);
      return callback;
    },
    targetOf: (target) => ({
      get current() {
        return views.get(focusKey(target)) ?? null;
      },
    }),
    rowLayout(id, y, height) {
      // A covered home has no layout. It comes back as it was.
      if (height <= 0) return;
      const before = rowBoxes.get(id);
      rowBoxes.set(id, { y, height });
      if (before?.y !== y || before.height !== height) keepInSight();
    },
    trackRef: (id, scroller) => void tracks.set(id, { ...trackOf(id), scroller }),
    trackWidth(id, width) {
      if (width > 0) tracks.set(id, { ...trackOf(id), width });
    },
    zoneOf: () => NO_ZONE,
    pageRef(scroller) {
      page.scroller = scroller;
    },
    pageViewport: (height) => pageResized({ viewport: height }),
    pageContent: (height) => pageResized({ content: height }),
    pageScrolled(offset) {
      page.offset = offset;
    },
    sync,
    layout: () => layout,
    focus: () => current,
    focusedCol: (id, items) => follow(id, items)?.col,
    row: () => currentRow,
    onRow(listener) {
      rowListeners.add(listener);
      return () => void rowListeners.delete(listener);
    },
    focused,
  };
}
