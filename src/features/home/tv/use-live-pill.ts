import { useEffect, useMemo, useState } from "react";
import type { LiveNow } from "vyx-common/models/content";
import type { MatchItem } from "vyx-common/models/service";
import { type LivePillModel, livePill } from "vyx-common/tv";
import { getMatches } from "../../../api/client";
import { getLive } from "../../../app/content/reads";
import { useT } from "../../../app/locale-provider";
import { withAppTarget } from "../../../nav/app-target";
import { timers } from "../../../platform/timers";

export const LIVE_PILL_POLL_MS = 15_000;

interface Held {
  matches?: readonly MatchItem[];
  live?: LiveNow;
}

/** Applies the responses; a part that failed or is incomplete keeps its previous value. */
export function afterPoll(
  held: Held,
  matches: PromiseSettledResult<{ matches: readonly MatchItem[] }>,
  live: PromiseSettledResult<LiveNow>,
): Held {
  return {
    matches: matches.status === "fulfilled" ? matches.value.matches : held.matches,
    live: live.status === "fulfilled" && !live.value.degraded ? live.value : held.live,
  };
}

/** The match being played now, followed while `enabled`. */
export function useLivePill(enabled: boolean): LivePillModel | null {
  const t = useT();
  const [held, setHeld] = useState<Held>({});

  useEffect(() => {
    if (!enabled) return;
    const poll = new AbortController();
    const { signal } = poll;
    const read = async () => {
      const [matches, live] = await Promise.allSettled([getMatches({}, signal), getLive(signal)]);
      if (!signal.aborted) setHeld((before) => afterPoll(before, matches, live));
    };
    void read();
    const stop = timers.every(LIVE_PILL_POLL_MS, () => void read());
    return () => {
      stop();
      poll.abort();
    };
  }, [enabled]);

  return useMemo(() => {
    const pill = enabled ? livePill(held.matches, held.live, t) : null;
    return pill && withAppTarget(pill);
  }, [enabled, held, t]);
}
