import {
  createListeners,
  type NetworkPort,
  type RequestOutcome,
  type Timers,
  type Unsubscribe,
} from "../ports";
import { map, oneOf, record, type ValueOf } from "../values";
import type { Capability } from "./capabilities";
import {
  type CapabilityStatus,
  type ConnectionState,
  type FeatureState,
  featureStateOf,
} from "./feature-state";
import { type CapabilityStatuses, createServiceHealth, isServed } from "./service-health";

/** A status check younger than this is not repeated. */
export const STATUS_REUSE_MS = 5000;
/** A retry lasts at least this long, so that the viewer sees that something was tried. */
export const RETRY_MIN_MS = 500;

export interface AvailabilityOptions {
  network?: NetworkPort;
  clock?: Pick<Timers, "now">;
  /** Requests the service's status. */
  check?: () => Promise<unknown>;
  /** Without them a retry neither holds the shown states still nor lasts a least time. */
  timers?: Pick<Timers, "after">;
}

/** The service's own status report, by capability. */
export const statusAnswerRule = record({ capabilities: map(oneOf(["up", "down"])) });
export interface StatusAnswer extends ValueOf<typeof statusAnswerRule> {}

type FeatureListener = (state: FeatureState) => void;

/** Whether the service can be used right now, and for what. */
export interface AvailabilityModel {
  connection(): ConnectionState;
  capability(feature: Capability): CapabilityStatus;
  /** The same object until the next change. */
  featureState(feature: Capability): FeatureState;
  degraded(): boolean;
  onNetwork(reached: boolean, request?: RequestOutcome): void;
  noteTransition(): void;
  /** Returns the state now; `then` gets the one after a fresh or recent status. */
  beforeAction(feature: Capability, then?: FeatureListener): FeatureState;
  /** Returns the state now; `then` gets the one after the retry, unless the feature was being retried already. */
  retry(feature: Capability, then?: FeatureListener): FeatureState;
  retrying(feature: Capability): boolean;
  subscribe(listener: () => void): Unsubscribe;
  onRecovered(listener: () => void): Unsubscribe;
  dispose(): void;
}

interface Picture {
  connection: ConnectionState;
  statuses: CapabilityStatuses;
}

interface StatusCheck {
  at: number;
  /** The device lost its connection while the check ran. */
  cutOff: boolean;
  done: Promise<void>;
}

function capabilitiesOf(response: unknown): Readonly<Record<string, unknown>> | undefined {
  const capabilities = (response as { capabilities?: unknown } | null | undefined)?.capabilities;
  return capabilities ? (capabilities as Readonly<Record<string, unknown>>) : undefined;
}

export function createAvailability(options: AvailabilityOptions = {}): AvailabilityModel {
  const { network, clock = Date, check, timers } = options;
  const health = createServiceHealth();
  const listeners = createListeners();
  const recoveredListeners = createListeners();
  const featureStates = new Map<Capability, FeatureState>();
  let connected = network?.isConnected() !== false;
  let wasDegraded = false;

  let lastCheck: StatusCheck | undefined;
  let runningCheck: StatusCheck | undefined;
  let checkOwed = false;
  let cancelLaterCheck: Unsubscribe | undefined;

  const retried = new Set<Capability>();
  const retryTimers = new Set<Unsubscribe>();
  let retriesRunning = 0;
  let afterRetries: (() => void)[] = [];
  let frozen: Picture | undefined;

  function picture(): Picture {
    if (frozen) return frozen;
    const reached = health.reachable() ? "online" : "service-unavailable";
    return { connection: connected ? reached : "no-internet", statuses: health.statuses() };
  }

  const anyDown = (statuses: CapabilityStatuses) => Object.values(statuses).includes("down");

  function degraded(): boolean {
    const { connection, statuses } = picture();
    return connection !== "online" || anyDown(statuses);
  }

  function featureState(feature: Capability): FeatureState {
    const held = featureStates.get(feature);
    if (held) return held;
    const { connection, statuses } = picture();
    const state = featureStateOf(feature, connection, statuses[feature]);
    featureStates.set(feature, state);
    return state;
  }

  function changed() {
    if (frozen) return;
    featureStates.clear();
    const before = wasDegraded;
    wasDegraded = degraded();
    const recovered = before && !wasDegraded;
    listeners.emit();
    if (recovered) recoveredListeners.emit();
  }

  function startCheck(ask: () => Promise<unknown>): Promise<void> {
    const number = health.startCheck();
    const started: StatusCheck = { at: clock.now(), cutOff: false, done: Promise.resolve() };
    checkOwed = false;
    lastCheck = started;
    runningCheck = started;

    async function run() {
      const capabilities = await ask().then(capabilitiesOf, () => undefined);
      runningCheck = undefined;
      // Being offline explains the silence: it says nothing of the service, which is asked again on return.
      if (!capabilities && started.cutOff) {
        lastCheck = undefined;
        checkOwed = true;
        return connected ? startCheck(ask) : undefined;
      }
      if (health.takeCheck(number, capabilities)) changed();
    }
    started.done = run();
    return started.done;
  }

  function recentCheck(): Promise<void> | undefined {
    if (!lastCheck) return undefined;
    const ageMs = clock.now() - lastCheck.at;
    // A clock that was set back makes the age negative.
    return ageMs >= 0 && ageMs < STATUS_REUSE_MS ? lastCheck.done : undefined;
  }

  const unsubscribeNetwork = network?.subscribe((value) => {
    if (value === undefined || value === connected) return;
    connected = value;
    if (!connected) {
      if (runningCheck) runningCheck.cutOff = true;
    } else {
      // Calls fail before the device notices that it is offline: their silence says nothing of the service.
      const forgotten = health.forgetSilence();
      lastCheck = undefined;
      if (check && !runningCheck && (forgotten || checkOwed)) startCheck(check);
    }
    changed();
  });

  function leastRetryTime(): Promise<void> | undefined {
    if (!timers) return undefined;
    return new Promise((resolve) => {
      const cancel = timers.after(RETRY_MIN_MS, () => {
        retryTimers.delete(cancel);
        resolve();
      });
      retryTimers.add(cancel);
    });
  }

  function endRetry() {
    retriesRunning -= 1;
    if (retriesRunning > 0) return;
    retried.clear();
    frozen = undefined;
    const waiting = afterRetries;
    afterRetries = [];
    changed();
    for (const emit of waiting) emit();
  }

  function checkWhenDue() {
    if (check && connected && !runningCheck && !recentCheck()) startCheck(check);
  }

  /** Checks whether more than one response was lost. A check from before the loss can't tell, so another one follows. */
  function checkAfterLoss(request: RequestOutcome | undefined) {
    if (request?.path === "/status") return;
    if (!lastCheck || !recentCheck()) return checkWhenDue();
    if (!timers || cancelLaterCheck) return;
    cancelLaterCheck = timers.after(lastCheck.at + STATUS_REUSE_MS - clock.now(), () => {
      cancelLaterCheck = undefined;
      if (degraded()) checkWhenDue();
    });
  }

  return {
    connection: () => picture().connection,
    capability: (feature) => picture().statuses[feature],
    featureState,
    degraded,
    onNetwork(reached, request) {
      if (!reached && !connected) return;
      const returned = reached && !health.reachable();
      if (health.takeCall(reached, request)) changed();
      // Its silence took every feature down, and this call proves one at most.
      if (returned && check && connected && !runningCheck) startCheck(check);
      else if (!reached) checkAfterLoss(request);
      // What is down isn't requested: only a check finds that it is back. And a call that fails may belong to no feature.
      else if (isServed(reached, request) === degraded()) checkWhenDue();
    },
    noteTransition: checkWhenDue,
    beforeAction(feature, then) {
      const state = featureState(feature);
      const asked =
        check && connected ? (runningCheck?.done ?? recentCheck() ?? startCheck(check)) : undefined;
      if (then) {
        const emit = () => then(featureState(feature));
        Promise.resolve(asked).then(() => {
          if (frozen) afterRetries.push(emit);
          else emit();
        });
      }
      return state;
    },
    retry(feature, then) {
      const state = featureState(feature);
      if (retried.has(feature)) return state;
      if (timers) frozen ??= picture();
      retried.add(feature);
      retriesRunning += 1;
      if (then) afterRetries.push(() => then(featureState(feature)));
      const asked = check && connected ? (runningCheck?.done ?? startCheck(check)) : undefined;
      const waited = Promise.all([asked, leastRetryTime()]);
      listeners.emit();
      waited.then(endRetry);
      return state;
    },
    retrying: (feature) => retried.has(feature),
    subscribe: listeners.add,
    onRecovered: recoveredListeners.add,
    dispose() {
      unsubscribeNetwork?.();
      cancelLaterCheck?.();
      for (const cancel of retryTimers) cancel();
      retryTimers.clear();
    },
  };
}
