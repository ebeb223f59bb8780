import {
  createNextCountdown,
  NEXT_OFF,
  type NextCardState,
  type NextEpisode,
  nextChain,
} from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";
import type { StreamView } from "./stream-view";

export interface NextEpisodeState {
  card: NextCardState;
  /** The viewer wants to see the credits, not the card over them. */
  watchesCredits: boolean;
}

export interface NextEpisodeOptions {
  next: NextEpisode;
  /** How many episodes in a row have started by themselves. */
  chain: number;
  countdownSec: number;
  timers: Pick<Timers, "every">;
  /** Whether the viewer wants the next episode to start by itself. */
  autoplay(): boolean;
  /** Whether it waits, because they have paused this one or use its controls. */
  isHeld(): boolean;
  /** Whether they have turned this one down. It outlasts a stream that is started again. */
  isDeclined: boolean;
  onDeclined(isDeclined: boolean): void;
  onChange(): void;
  /** Nobody may be there any more. */
  onStillWatching(): void;
  onGo(target: { titleId: string; chain: number }): void;
}

/** Leads from the credits of an episode to the next one, once. */
export function createNextEpisode(options: NextEpisodeOptions) {
  const { next, chain, countdownSec, timers, autoplay, isHeld, onChange, onDeclined } = options;
  let state: NextEpisodeState = { card: NEXT_OFF, watchesCredits: false };
  let { isDeclined } = options;
  let hasGone = false;

  const playbackTimers = {
    every: (ms: number, run: () => void) =>
      timers.every(ms, () => {
        if (!isHeld()) run();
      }),
  };
  const countdown = createNextCountdown(playbackTimers, {
    onChange(card) {
      change({ card });
      if (card.phase === "still-watching") options.onStillWatching();
    },
    onGo: () => go(true),
  });

  function go(isAutomatic: boolean) {
    if (hasGone) return;
    hasGone = true;
    countdown.stop();
    options.onGo({ titleId: next.episodeId, chain: nextChain(chain, isAutomatic) });
  }

  function change(next: Partial<NextEpisodeState>) {
    state = { ...state, ...next };
    onChange();
  }

  function decline(next: boolean) {
    if (next === isDeclined) return;
    isDeclined = next;
    onDeclined(next);
  }

  function cancel() {
    decline(true);
    countdown.event("cancel");
  }

  return {
    countdownSec,
    state: () => state,
    /** Playback is in the credits or at the end, before them, or at neither while ads are on. */
    follow(view: Pick<StreamView, "isInCredits" | "isBeforeCredits">) {
      if (view.isInCredits) {
        countdown.event({ type: "credits", autoplay: autoplay() && !isDeclined, chain, countdownSec });
        return;
      }
      countdown.event("before-credits");
      if (!view.isBeforeCredits) return;
      decline(false);
      if (state.watchesCredits) change({ watchesCredits: false });
    },
    /** The episode has played out, and nobody needs to wait any longer. */
    ended() {
      const goesOn = state.card.phase === "counting" || (state.watchesCredits && autoplay());
      if (goesOn && !isHeld()) go(true);
      else if (state.watchesCredits) change({ watchesCredits: false });
    },
    playNow: () => go(false),
    /** Play leads on to the next episode where that was to follow by itself. Returns false elsewhere. */
    playAfterEnd(): boolean {
      const { phase } = state.card;
      const follows = phase === "counting" || phase === "still-watching";
      if (follows) go(false);
      return follows;
    },
    cancel,
    countAgain() {
      decline(false);
      countdown.event({ type: "again", countdownSec });
    },
    continueWatching: () => countdown.event({ type: "continue", countdownSec }),
    watchCredits() {
      cancel();
      change({ watchesCredits: true });
    },
    close: countdown.stop,
  };
}

export type NextEpisodeCard = ReturnType<typeof createNextEpisode>;
