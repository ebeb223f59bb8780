import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import { onScreenTransition } from "../../nav/screen-transition";
import { createTimers } from "../../platform/timers";

export interface BrandCoverState {
  readonly visible: boolean;
  /** Whether the viewer goes into the player or comes out of it. */
  readonly kind: "enter" | "exit" | null;
  /** How often the cover has appeared. */
  readonly shows: number;
}

interface Transition {
  to: string;
  from?: string;
}

export interface BrandCover {
  state(): BrandCoverState;
  subscribe(listener: (state: BrandCoverState) => void): Unsubscribe;
  transition(transition: Transition): void;
  /** The player has drawn its first picture. */
  firstFrame(): void;
  /** A screen has finished opening. */
  drawn(route: string): void;
  dispose(): void;
}

export const HIDDEN: BrandCoverState = { visible: false, kind: null, shows: 0 };
export const PLAYER_ROUTE = "Player";
export const EXIT_CAP_MS = 1000;

interface BrandCoverOptions {
  timers: Pick<Timers, "after">;
  buildInMs(): number;
}

/** Decides when the brand hides the change between a page and the player. */
export function createBrandCover({ timers, buildInMs }: BrandCoverOptions): BrandCover {
  let listeners = createListeners<[BrandCoverState]>();
  let state = HIDDEN;
  let cancelTimer: Unsubscribe = () => {};

  function change(next: BrandCoverState) {
    if (next.visible === state.visible && next.kind === state.kind && next.shows === state.shows) return;
    state = next;
    listeners.emit(state);
  }

  function hide() {
    cancelTimer();
    if (state.visible) change({ ...state, visible: false, kind: null });
  }

  function show(kind: "enter" | "exit", forMs: number) {
    cancelTimer();
    cancelTimer = timers.after(Math.max(0, forMs), hide);
    change({ visible: true, kind, shows: state.shows + (state.visible ? 0 : 1) });
  }

  return {
    state: () => state,
    subscribe: (listener) => listeners.add(listener),
    transition({ to, from }) {
      if (to === PLAYER_ROUTE) show("enter", buildInMs());
      else if (from === PLAYER_ROUTE) show("exit", EXIT_CAP_MS);
      else hide();
    },
    firstFrame() {
      if (state.kind === "enter") hide();
    },
    drawn(route) {
      if (state.kind === "exit" && route !== PLAYER_ROUTE) hide();
    },
    dispose() {
      cancelTimer();
      listeners = createListeners();
    },
  };
}

let coverBuildInMs = 0;

export const brandCover = createBrandCover({ timers: createTimers(), buildInMs: () => coverBuildInMs });

/** How long the cover stays when the player shows no picture, from its next transition on. */
export function setCoverBuildIn(ms: number): void {
  coverBuildInMs = ms;
}

export const connectBrandCover = (
  cover: Pick<BrandCover, "transition"> = brandCover,
  onTransition: (listener: (transition: Transition) => void) => Unsubscribe = onScreenTransition,
): Unsubscribe => onTransition(({ to, from }) => cover.transition({ to, from }));
