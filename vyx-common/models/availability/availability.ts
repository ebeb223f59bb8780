import {
  createListeners,
  type NetworkPort,
  type RequestOutcome,
  type Timers,
  type Unsubscribe,
} from "../ports";
import { createServiceContact, type ServiceContact, SILENCE_MS } from "../service/service-contact";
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
  /** Without it, the outcomes that are reported tell. */
  contact?: ServiceContact;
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
  isRunning: boolean;
  /** Settles once the response was handled, or is so late that nobody waits for it any more. */
  done: Promise<void>;
}

function capabilitiesOf(response: unknown): Readonly<Record<string, unknown>> | undefined {
  const capabilities = (response as { capabilities?: unknown } | null | undefined)?.capabilities;
  return capabilities ? (capabilities as Readonly<Record<string, unknown>>) : undefined;
}

export function createAvailability(options: AvailabilityOptions = {}): AvailabilityModel {
  const reported = createServiceContact();
  const { network, contact = reported, clock = Date, check, timers } = options;
  const health = createServiceHealth();
  const listeners = createListeners();
  const recoveredListeners = createListeners();
  const featureStates = new Map<Capability, FeatureState>();
  let connected = network?.isConnected() !== false;
  let wasDegraded = false;

  let outcomes = 0;
  let lastCheck: StatusCheck | undefined;

  const retried = new Set<Capability>();
  const waits = new Set<Unsubscribe>();
  let retriesRunning = 0;
  let afterRetries: (() => void)[] = [];
  let frozen: Picture | undefined;

  function picture(): Picture {
    if (frozen) return frozen;
    const reached = contact.isLost() ? "service-unavailable" : "online";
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

  function wait(ms: number, work?: Promise<void>): Promise<void> {
    if (!timers) return work ?? Promise.resolve();
    return new Promise((resolve) => {
      const end = () => {
        cancel();
        waits.delete(cancel);
        resolve();
      };
      const cancel = timers.after(ms, end);
      waits.add(cancel);
      work?.then(end);
    });
  }

  function takeOutcome(reached: boolean) {
    outcomes += 1;
    if (reached) reported.forget();
    else if (connected) reported.lose();
  }

  function startCheck(ask: () => Promise<unknown>): Promise<void> {
    const number = health.startCheck();
    async function run() {
      const before = outcomes;
      // No response, or a useless one, says nothing of any feature.
      const capabilities = await ask().then(capabilitiesOf, () => undefined);
      // Whatever was reported meanwhile is newer.
      if (outcomes === before) takeOutcome(capabilities !== undefined);
      if (capabilities && health.takeCheck(number, capabilities)) changed();
    }
    const started = { at: clock.now(), isRunning: true, done: wait(SILENCE_MS, run()) };
    lastCheck = started;
    started.done.then(() => {
      started.isRunning = false;
    });
    return started.done;
  }

  const runningCheck = () => (lastCheck?.isRunning ? lastCheck.done : undefined);

  function recentCheck(): Promise<void> | undefined {
    if (!lastCheck) return undefined;
    const ageMs = clock.now() - lastCheck.at;
    // A clock that was set back makes the age negative.
    return ageMs >= 0 && ageMs < STATUS_REUSE_MS ? lastCheck.done : undefined;
  }

  function checkWhenDue() {
    if (check && connected && !runningCheck() && !recentCheck()) startCheck(check);
  }

  /** What was learnt before says nothing any more. */
  function checkAnew() {
    lastCheck = undefined;
    checkWhenDue();
  }

  function checkUnlessRunning() {
    if (!runningCheck()) checkAnew();
  }

  const unsubscribes = [
    network?.subscribe((value) => {
      if (value === undefined || value === connected) return;
      connected = value;
      if (connected) {
        // Requests fail before the device notices that it is offline.
        contact.forget();
        checkAnew();
      }
      changed();
    }),
    contact.subscribe(() => {
      if (contact.isLost()) checkUnlessRunning();
      changed();
    }),
    contact.onDoubted(checkUnlessRunning),
  ];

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

  return {
    connection: () => picture().connection,
    capability: (feature) => picture().statuses[feature],
    featureState,
    degraded,
    onNetwork(reached, request) {
      takeOutcome(reached);
      if (!reached || !request) return;
      if (health.takeCall(request)) changed();
      // What is down isn't requested: only a check finds that it is back. And a call that fails may belong to no feature.
      if (isServed(reached, request) === degraded()) checkWhenDue();
    },
    noteTransition: checkWhenDue,
    beforeAction(feature, then) {
      const state = featureState(feature);
      const asked = check && connected ? (runningCheck() ?? recentCheck() ?? startCheck(check)) : undefined;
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
      const asked = check && connected ? (runningCheck() ?? startCheck(check)) : undefined;
      const waited = Promise.all([asked, wait(RETRY_MIN_MS)]);
      listeners.emit();
      waited.then(endRetry);
      return state;
    },
    retrying: (feature) => retried.has(feature),
    subscribe: listeners.add,
    onRecovered: recoveredListeners.add,
    dispose() {
      for (const unsubscribe of unsubscribes) unsubscribe?.();
      for (const cancel of waits) cancel();
      waits.clear();
    },
  };
}
