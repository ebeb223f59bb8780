import {
  createNextCountdown,
  NEXT_OFF,
  type NextCardState,
  type NextEpisode,
  nextChain,
} from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";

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
  onChange(): void;
  /** Nobody may be there any more. */
  onStillWatching(): void;
  onGo(target: { titleId: string; chain: number }): void;
}

/** Leads from the credits of an episode to the next one, once. */
export function createNextEpisode(options: NextEpisodeOptions) {
  const { next, chain, countdownSec, timers, autoplay, onChange } = options;
  let state: NextEpisodeState = { card: NEXT_OFF, watchesCredits: false };
  let hasGone = false;

  const countdown = createNextCountdown(timers, {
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

  return {
    state: () => state,
    /** Playback is in the credits or at the end, or outside of them. */
    follow(inCredits: boolean) {
      if (inCredits) countdown.event({ type: "credits", autoplay: autoplay(), chain, countdownSec });
      else {
        countdown.event("before-credits");
        if (state.watchesCredits) change({ watchesCredits: false });
      }
    },
    /** The episode has played out, and nobody needs to wait any longer. */
    ended() {
      if (state.card.phase === "counting" || (state.watchesCredits && autoplay())) go(true);
    },
    playNow: () => go(false),
    cancel: () => countdown.event("cancel"),
    countAgain: () => countdown.event({ type: "again", countdownSec }),
    continueWatching: () => countdown.event({ type: "continue", countdownSec }),
    watchCredits() {
      countdown.event("cancel");
      change({ watchesCredits: true });
    },
    close: countdown.stop,
  };
}

export type NextEpisodeCard = ReturnType<typeof createNextEpisode>;
