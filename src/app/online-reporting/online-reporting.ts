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
  getStatus: () => getStatus(),
  contact: serviceContact,
  setNetworkReporter,
  watchConnectivity,
});
