/** The card that offers the next episode over the credits. */
export type NextCardState =
  { phase: "off" | "waiting" | "still-watching" | "go" } | { phase: "counting"; left: number };

export type NextCardEvent =
  | "tick"
  | "cancel"
  /** Playback left the credits again. */
  | "before-credits"
  | { type: "credits"; autoplay: boolean; chain: number; countdownSec: number }
  | { type: "again" | "continue"; countdownSec: number };

export const NEXT_OFF: NextCardState = { phase: "off" };

/** After so many episodes that started by themselves, somebody should say that they still watch. */
export const STILL_WATCHING_AFTER = 3;

const counting = (seconds: number): NextCardState => ({ phase: "counting", left: Math.max(1, seconds) });

function atCredits(autoplay: boolean, chain: number, countdownSec: number): NextCardState {
  if (!autoplay) return { phase: "waiting" };
  return chain >= STILL_WATCHING_AFTER ? { phase: "still-watching" } : counting(countdownSec);
}

export function nextCard(state: NextCardState, event: NextCardEvent): NextCardState {
  const { phase } = state;
  if (event === "tick") {
    if (state.phase !== "counting") return state;
    return state.left <= 1 ? { phase: "go" } : counting(state.left - 1);
  }
  if (event === "cancel") return phase === "counting" ? { phase: "waiting" } : state;
  if (event === "before-credits") return phase === "go" || phase === "off" ? state : NEXT_OFF;
  switch (event.type) {
    case "credits":
      return phase === "off" ? atCredits(event.autoplay, event.chain, event.countdownSec) : state;
    case "again":
      return phase === "waiting" ? counting(event.countdownSec) : state;
    case "continue":
      return phase === "still-watching" ? counting(event.countdownSec) : state;
  }
}
