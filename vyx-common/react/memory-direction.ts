import type { DirectionPort } from "../models/ports";

export interface MemoryDirection extends DirectionPort {
  readonly applied: readonly boolean[];
}

/** Unlike a device it turns at once, without a reload. */
export function createMemoryDirection(rtl = false): MemoryDirection {
  const applied: boolean[] = [];
  let current = rtl;
  return {
    applied,
    isRtl: () => current,
    apply(wanted) {
      current = wanted;
      applied.push(wanted);
    },
  };
}
