import type { LocalFirstStore } from "vyx-common/models/local-first";

/** Where the viewer got in an item on this device, while the service has still to hear of it. Forgotten is 0. */
export function unsentProgress(
  store: Partial<Pick<LocalFirstStore, "outbox">>,
  itemId: string,
): number | undefined {
  const change = store
    .outbox?.()
    .findLast(({ kind, itemId: id, state }) => kind === "progress" && id === itemId && state !== "conflict");
  return change && (change.positionSec ?? 0);
}
