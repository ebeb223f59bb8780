/*
 * Fits navigation targets to the application's routes by folding their extras into the params.
 */
import type { NavTarget } from "vyx-common/models/navigation";

/** A target as the application's routes take it. */
export function appTarget({ name, params, extra = {} }: NavTarget): NavTarget {
  // On a clash the extra wins over the param. For "Player" the params are built anew: a startSec
  // of "90" becomes 90, 0 is kept, and flags that are off are left out.
  if (name !== "Player") return { name, params: { ...params, ...extra } };
  const { startSec, isDue, live } = extra;
  return {
    name,
    params: {
      titleId: String(params?.titleId),
      ...(startSec !== undefined && { startSec: Number(startSec) }),
      ...(isDue ? { isDue: true } : {}),
      ...(live ? { live: true } : {}),
    },
  };
}

export const withAppTarget = <Item extends { target: NavTarget }>(item: Item): Item => ({
  ...item,
  target: appTarget(item.target),
});
