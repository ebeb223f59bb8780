import type { StoragePort } from "../ports";
import type { SyncApi } from "./sync-pass";

/** Ports of a process that can be killed: once `live` never settles, nothing happens any more. */
export function mortalPorts(storage: StoragePort, service: SyncApi, live: () => Promise<void>) {
  const mortal =
    <Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) =>
    async (...args: Args) => {
      await live();
      const result = await operation(...args);
      await live();
      return result;
    };
  return {
    storage: { get: mortal(storage.get), set: mortal(storage.set), remove: mortal(storage.remove) },
    api: {
      postSync: mortal(service.postSync),
      getSyncResults: mortal(service.getSyncResults),
      getSyncState: mortal(service.getSyncState),
    },
  };
}
