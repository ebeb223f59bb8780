import type { LocalFirstStore } from "vyx-common/models/local-first";

/** Where the viewer got in an item on this device, while the service has still to hear of it. */
export const unsentProgress = (
  store: Partial<Pick<LocalFirstStore, "outbox">>,
  itemId: string,
): number | undefined =>
  store
    .outbox?.()
    .findLast(
      (change) => change.kind === "progress" && change.itemId === itemId && change.state !== "conflict",
    )?.positionSec;
