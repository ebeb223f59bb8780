import { ATTEMPT_TIMEOUT_MS } from "vyx-common/models/service";
import { getStatus, serviceContact, setNetworkReporter } from "../../api/client";
import { watchConnectivity } from "../../platform/network/connectivity";
import { timers } from "../../platform/timers";
import { createOnlineReporting } from "./create-online-reporting";

export const {
  initOnlineReporting,
  online,
  availability,
  reportNetwork,
  reportConnectivity,
  getOnlineState,
  isOffline,
  isDegraded,
  featureState,
  subscribeOffline,
  bannerState,
  subscribeBanner,
  onRetry,
  retryAll,
  retryEverything,
  onBackOnline,
  reloadOnRecovery,
  availabilityTransition,
} = createOnlineReporting({
  timers,
  // As long as any other request has: a late response doesn't mean that the service is gone.
  getStatus: () => getStatus(undefined, ATTEMPT_TIMEOUT_MS),
  contact: serviceContact,
  setNetworkReporter,
  watchConnectivity,
});
