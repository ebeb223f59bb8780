import { useCallback, useEffect, useRef, useState } from "react";
import { createLiveBadge } from "../../models/playback";
import type { Timers } from "../../models/ports";

/** Whether a player's live badge is on show. */
export function useLiveBadge(timers: Timers, live: boolean, controls: boolean) {
  const [shown, setShown] = useState(false);
  const badge = useRef<ReturnType<typeof createLiveBadge>>(undefined);

  useEffect(() => {
    const own = createLiveBadge(timers, setShown);
    badge.current = own;
    return () => {
      own.dispose();
      badge.current = undefined;
      setShown(false);
    };
  }, [timers]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other timers mean another badge, which must hear it too.
  useEffect(() => badge.current?.update({ live, controls }), [timers, live, controls]);

  const goLive = useCallback(() => badge.current?.goLive(), []);
  return { shown, goLive };
}
