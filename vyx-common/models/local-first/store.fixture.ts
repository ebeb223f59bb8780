import type { TitleItem } from "../content";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import { createLocalFirstStore, type LocalFirstOptions } from "./create-local-first-store";
import { createSyncService } from "./sync-service.fixture";

export const cardOf = (id: string) => ({ kind: "title", id, name: id }) as TitleItem;

export const at = (positionSec: number) => ({ positionSec, durationSec: 600 });

/** A store over memory and a service that answers everything. */
export function setUpStore(options: Partial<LocalFirstOptions> = {}) {
  const storage = options.storage ?? createMemoryStorage();
  const timers = createFakeTimers(Date.parse("2026-03-10T18:00:00Z"));
  const service = createSyncService();
  let keys = 0;
  const create = () =>
    createLocalFirstStore({
      storage,
      api: service,
      timers,
      maxItems: 200,
      random: () => 0.5,
      newKey: () => `key ${++keys}`,
      ...options,
    });
  const store = create();
  return {
    store,
    storage,
    timers,
    service,
    /** The store of the next run. */
    restart() {
      store.dispose();
      return create();
    },
    async own(profileId: string | null) {
      store.setOwner(profileId);
      await store.settled();
      service.requests.length = 0;
    },
    /** Queued changes, as "add a" or "set b". */
    queue: () => store.outbox().map(({ op, itemId }) => `${op} ${itemId}`),
  };
}
