import { useEffect, useState } from "react";
import { timers } from "../../../platform/timers";
import { whenIdle } from "../../../platform/view/idle";
import type { RailController } from "./rail-controller";

/** As many rows above and below the focused one can show, or be reached by the next press. */
const REACH = 2;
/** Rows that the page leaves behind stay until it has come to rest. */
const REST_MS = 800;

/** Whether a row of the home can be seen soon. A move along a row changes nothing. */
export function useNearRow({ row, onRow }: Pick<RailController, "row" | "onRow">, index: number): boolean {
  const [isNear, setNear] = useState(() => Math.abs(index - row()) <= REACH);
  useEffect(() => {
    let cancel = () => {};
    const follow = (focused: number) => {
      cancel();
      cancel =
        Math.abs(index - focused) <= REACH
          ? whenIdle(() => setNear(true))
          : timers.after(REST_MS, () => setNear(false));
    };
    follow(row());
    const unsubscribe = onRow(follow);
    return () => {
      cancel();
      unsubscribe();
    };
  }, [row, onRow, index]);
  return isNear;
}
