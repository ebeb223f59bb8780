import { createListeners, type OnlineStore } from "../../models/ports";

/** A plain offline flag with retry listeners, for hosts without an availability model behind it. */
export function createOnlineStore(): OnlineStore {
  const offlineListeners = createListeners();
  const retryListeners = createListeners();
  let offline = false;

  return {
    reportNetwork(online) {
      if (offline === !online) return;
      offline = !online;
      offlineListeners.emit();
    },
    isOffline: () => offline,
    subscribeOffline: offlineListeners.add,
    retryAll: retryListeners.emit,
    onRetry: retryListeners.add,
  };
}
