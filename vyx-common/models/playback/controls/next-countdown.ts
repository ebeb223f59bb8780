import type { Timers, Unsubscribe } from "../../ports";
import { NEXT_OFF, type NextCardEvent, type NextCardState, nextCard } from "./next-card";

const TICK_MS = 1000;

/** Runs the next episode's card. */
export function createNextCountdown(
  timers: Pick<Timers, "every">,
  { onChange, onGo }: { onChange(card: NextCardState): void; onGo(): void },
) {
  let card = NEXT_OFF;
  let cancelTicks: Unsubscribe | undefined;

  function stop() {
    cancelTicks?.();
    cancelTicks = undefined;
  }

  function event(happened: NextCardEvent) {
    const next = nextCard(card, happened);
    if (next === card) return;
    card = next;
    if (next.phase !== "counting") stop();
    else cancelTicks ??= timers.every(TICK_MS, () => event("tick"));
    onChange(card);
    if (card.phase === "go") onGo();
  }

  return {
    state: () => card,
    event,
    stop,
    off() {
      stop();
      card = NEXT_OFF;
    },
  };
}
