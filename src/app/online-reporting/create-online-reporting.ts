/*
 * Connects the availability model with the network, the service and the screens. Request outcomes
 * and connectivity go into the model; its changes and recoveries come out through listener lists
 * made here, which drive the banner, the return events and the reloads. A model without a status
 * check answers from the start, and initOnlineReporting puts one with a check and timers in its
 * place. Whatever the cause, a reload goes through retryAll, so that the noted failures and
 * returns are cleared in one place.
 */
import {
  type AvailabilityModel,
  type AvailabilityOptions,
  type Capability,
  type ConnectionState,
  createAvailability,
  isServed,
} from "vyx-common/models/availability";
import {
  createListeners,
  type NetworkPort,
  type OnlineStore,
  type RequestOutcome,
  type Timers,
  type Unsubscribe,
} from "vyx-common/models/ports";
import type { ServiceContact } from "vyx-common/models/service";
import type { BannerState } from "./banner-state";
import { createRecoveryReloads } from "./recovery-reloads";

/** How long the banner tells of a recovery, unless the viewer comes to another screen before. */
export const RECOVERED_SHOWN_MS = 10_000;

export interface OnlineReportingOptions {
  timers: Timers;
  getStatus(): Promise<unknown>;
  contact: ServiceContact;
  setNetworkReporter(reporter: (reached: boolean, request?: RequestOutcome) => void): void;
  /**
   * The listener may be given undefined for an unknown state; reportConnectivity then keeps the
   * last known one.
   */
  watchConnectivity(listener: (connected: boolean | undefined) => void): Unsubscribe;
}

/** Owns the availability model: feeds it, hands it out, and has screens load again. */
export function createOnlineReporting(options: OnlineReportingOptions) {
  const { timers, getStatus, contact, setNetworkReporter, watchConnectivity } = options;
  const changes = createListeners();
  const recoveries = createListeners();
  const connectivityChanges = createListeners<[boolean | undefined]>();
  const retries = createListeners();
  const returns = createListeners();
  const bannerChanges = createListeners();

  let connectivity: boolean | undefined;
  let stopWatching: Unsubscribe | undefined;
  let stopReloading: Unsubscribe | undefined;
  let retryCount = 0;
  let recovered = false;
  let cancelRecovered: Unsubscribe | undefined;

  // Reads the variable on each call, so connectivity has to be set before connectivityChanges
  // emits.
  const network: NetworkPort = { isConnected: () => connectivity, subscribe: connectivityChanges.add };

  // Makes a model whose events are passed on to the lasting lists. The given options come last and
  // so win over the defaults.
  function followedModel(modelOptions: AvailabilityOptions) {
    const model = createAvailability({ network, contact, clock: timers, ...modelOptions });
    const unfollow = [model.subscribe(changes.emit), model.onRecovered(recoveries.emit)];
    return {
      model,
      // Unfollows first, so that nothing the model does while it is disposed of reaches the
      // listeners.
      release() {
        for (const end of unfollow) end();
        model.dispose();
      },
    };
  }

  let current = followedModel({});
  let lastConnection = current.model.connection();

  /** A stable object: it and its listeners outlive the model behind it. */
  const availability: AvailabilityModel = {
    // These look up `current` on each call. A method taken straight from the model would go on
    // asking the old one after a swap.
    connection: () => current.model.connection(),
    capability: (feature) => current.model.capability(feature),
    featureState: (feature) => current.model.featureState(feature),
    degraded: () => current.model.degraded(),
    onNetwork: (reached, request) => current.model.onNetwork(reached, request),
    noteTransition: () => current.model.noteTransition(),
    beforeAction: (feature, then) => current.model.beforeAction(feature, then),
    retry: (feature, then) => current.model.retry(feature, then),
    retrying: (feature) => current.model.retrying(feature),
    subscribe: changes.add,
    onRecovered: recoveries.add,
    dispose: () => current.model.dispose(),
  };

  const reloads = createRecoveryReloads({ availability, timers, reload: retryAll });

  // An unchanged value does nothing, so a second recovery doesn't prolong the notice: with
  // recoveries at 0 and 4 seconds it still ends at 10.
  function setRecovered(value: boolean) {
    if (recovered === value) return;
    recovered = value;
    cancelRecovered?.();
    cancelRecovered = value ? timers.after(RECOVERED_SHOWN_MS, () => setRecovered(false)) : undefined;
    bannerChanges.emit();
  }

  changes.add(() => {
    const connection = availability.connection();
    const returned = connection === "online" && lastConnection !== "online";
    // Stored before returns emits, so that a listener that causes another change doesn't have the
    // same return announced twice.
    lastConnection = connection;
    if (connection !== "online") setRecovered(false);
    if (returned) returns.emit();
  });
  recoveries.add(() => setRecovered(true));

  function retryAll() {
    // Cleared before the screens load: a request that fails during the reload must stay noted for
    // the next look.
    reloads.done();
    retryCount += 1;
    retries.emit();
  }

  function reportConnectivity(connected: boolean | undefined) {
    if (connected === undefined || connected === connectivity) return;
    // Only a known loss counts as the start of a return; the first report after a start, undefined
    // to true, reloads nothing.
    const returned = connected && connectivity === false;
    // The emit below can reload the screens before it comes back, through the model and the
    // recovery watch. A changed count tells of that.
    const countBefore = retryCount;
    connectivity = connected;
    connectivityChanges.emit(connected);
    // The recovery may have reloaded the screens already.
    if (returned && retryCount === countBefore) retryAll();
  }

  function reportNetwork(reached: boolean, request?: RequestOutcome) {
    availability.onNetwork(reached, request);
    // Only reads that weren't served count as something the screens lack. The status check is left
    // out, or its own failure would be a reason to reload.
    if (request?.method !== "GET" || request.path === "/status" || isServed(reached, request)) return;
    reloads.requestFailed();
  }

  const isOffline = () => availability.connection() === "no-internet";

  const online: OnlineStore = {
    reportNetwork,
    isOffline,
    subscribeOffline: changes.add,
    retryAll,
    onRetry: retries.add,
  };

  return {
    ...online,
    /** The `online` port. */
    online,
    availability,
    /** Gives the model its status check and timers, and starts feeding it. */
    initOnlineReporting() {
      current.release();
      current = followedModel({ check: getStatus, timers });
      // The new model may answer differently from the old one, and its own subscription doesn't
      // report the swap.
      changes.emit();
      setNetworkReporter(reportNetwork);
      stopWatching?.();
      stopWatching = watchConnectivity(reportConnectivity);
      stopReloading?.();
      // Started after the swap, because the watch takes the features usable now as its basis for
      // what comes back later.
      stopReloading = reloads.start();
    },
    reportConnectivity,
    getOnlineState: (): ConnectionState => availability.connection(),
    isDegraded: () => availability.degraded(),
    featureState: (feature: Capability) => availability.featureState(feature),
    // The more serious state wins: a lost connection hides a degraded service, and that hides a
    // recovery whose ten seconds are still running.
    bannerState(): BannerState {
      const connection = availability.connection();
      if (connection !== "online") return connection;
      if (availability.degraded()) return "degraded";
      return recovered ? "recovered" : "online";
    },
    subscribeBanner(listener: () => void): Unsubscribe {
      // Both lists are needed: when the notice of a recovery runs out, the model hasn't changed
      // and only bannerChanges emits.
      const unsubscribes = [changes.add(listener), bannerChanges.add(listener)];
      return () => {
        for (const unsubscribe of unsubscribes) unsubscribe();
      };
    },
    /** The phone banner's retry: checks the service and reloads every screen. */
    retryEverything() {
      // While a retry is running, further taps add neither a check nor a reload.
      if (availability.retrying("content")) return;
      availability.retry("content");
      retryAll();
    },
    /** Emits on every return to "online". */
    onBackOnline: returns.add,
    /** Reloads the screens on recovery; returns a function that stops it. */
    reloadOnRecovery: reloads.start,
    /** A screen transition happened. */
    availabilityTransition() {
      // Comes before the model is told, so that a recovery found by that call would still be
      // shown.
      setRecovered(false);
      availability.noteTransition();
    },
  };
}
