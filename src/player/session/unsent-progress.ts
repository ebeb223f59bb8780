import { GUEST, type LocalFirstStore } from "vyx-common/models/local-first";

type Store = Partial<Pick<LocalFirstStore, "owner" | "outbox" | "progress">>;

/** The position of an item that waits to be sent. Forgotten is 0. */
export function queuedProgress({ outbox }: Pick<Store, "outbox">, itemId: string): number | undefined {
  const change = outbox?.().findLast(
    ({ kind, itemId: id, state }) => kind === "progress" && id === itemId && state !== "conflict",
  );
  return change && (change.positionSec ?? 0);
}

/** Where the viewer got in an item on this device, while the service may not know of it. */
export function unsentProgress(store: Store, itemId: string): number | undefined {
  const progress = store.progress?.(itemId);
  const isOnlyHere = progress?.isUnconfirmed || store.owner?.() === GUEST;
  return isOnlyHere ? progress?.positionSec : queuedProgress(store, itemId);
}
