import { brandTokens } from "../../brand";
import { HANDOVER_MARGIN_MS, INTERACTIVE_BUDGET_MS } from "./interactive-at";

/** In ms. A timing without a duration is drawn at its end. */
export interface Timing {
  readonly delay: number;
  readonly duration: number;
}

/** How the brand's mark builds in and the launch screen goes. */
export interface LaunchSchedule {
  readonly tiles: readonly [Timing, Timing, Timing];
  readonly copper: Timing;
  readonly wordmark: Timing;
  readonly buildInMs: number;
  readonly exitMs: number;
}

const AT_ONCE: Timing = { delay: 0, duration: 0 };

export function launchSchedule(reducedMotion: boolean): LaunchSchedule {
  const { fast, base, slow, logo, stagger } = brandTokens().motion.duration;
  if (reducedMotion) {
    const tiles = [AT_ONCE, AT_ONCE, AT_ONCE] as const;
    return { tiles, copper: AT_ONCE, wordmark: AT_ONCE, buildInMs: 0, exitMs: fast };
  }
  const buildInMs = Math.min(logo, INTERACTIVE_BUDGET_MS - HANDOVER_MARGIN_MS);
  const tile = (index: number): Timing => ({ delay: index * 2 * stagger, duration: slow });
  const untilEnd = (delay: number): Timing => ({ delay, duration: buildInMs - delay });
  return {
    tiles: [tile(0), tile(1), tile(2)],
    copper: untilEnd(4 * stagger + fast),
    wordmark: untilEnd(base),
    buildInMs,
    exitMs: base,
  };
}
