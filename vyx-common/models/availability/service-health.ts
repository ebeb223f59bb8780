import type { RequestOutcome } from "../ports";
import { CAPABILITIES, type Capability, capabilityOfPath } from "./capabilities";
import type { CapabilityStatus } from "./feature-state";

export type CapabilityStatuses = Readonly<Record<Capability, CapabilityStatus>>;

const UNAVAILABLE_STATUSES = [502, 503, 504];

/** Whether the service did its part, whatever it responded. */
export const isServed = (reached: boolean, request: RequestOutcome | undefined): boolean =>
  reached && !UNAVAILABLE_STATUSES.includes(request?.status ?? 0);

const everyCapability = <Value>(value: Value) =>
  Object.fromEntries(CAPABILITIES.map((feature) => [feature, value])) as Record<Capability, Value>;

const statusFrom = (value: unknown): CapabilityStatus | undefined =>
  value === "up" || value === "down" ? value : undefined;

/** Service health from calls and status checks. The newest result holds, however late older ones arrive. */
export interface ServiceHealth {
  reachable(): boolean;
  /** The same record until a status changes. */
  statuses(): CapabilityStatuses;
  /** Numbers a status check at its start, to tell later what has been learnt since. */
  startCheck(): number;
  /** These two return whether anything changed. */
  takeCall(reached: boolean, request: RequestOutcome | undefined): boolean;
  /** `capabilities` is missing when the check got no usable response. */
  takeCheck(check: number, capabilities: Readonly<Record<string, unknown>> | undefined): boolean;
  /** Forgets what was only concluded from missing responses, and tells whether there was any. */
  forgetSilence(): boolean;
}

export function createServiceHealth(): ServiceHealth {
  let count = 0;
  let reachable = true;
  let reachableSince = 0;
  let statuses: CapabilityStatuses = everyCapability<CapabilityStatus>("unknown");
  const statusSince = everyCapability(0);
  const silent = new Set<Capability>();
  /** Endpoints that have failed since they were last served. */
  const failing = new Set<string>();
  let lastUsableCall = 0;
  /** A check has failed, and the service has served other calls since. */
  let isCheckDoubted = false;

  /** A check that ran out of time says nothing of a service that has responded to other calls meanwhile. */
  const isRefuted = (check: number) => lastUsableCall > check;

  /**
   * An endpoint that fails again tells nothing new: its feature is down already, or has been found up without it. One
   * that is out for days would otherwise take the others with it each time that it is requested.
   */
  function failsAgain(up: boolean, request: RequestOutcome | undefined): boolean {
    const endpoint = request?.path.split("?", 1)[0];
    if (!endpoint) return false;
    if (up) failing.delete(endpoint);
    const isKnown = failing.has(endpoint);
    if (!up) failing.add(endpoint);
    return isKnown;
  }

  function setReachable(value: boolean, number: number): boolean {
    if (reachableSince > number) return false;
    const changed = reachable !== value;
    reachable = value;
    reachableSince = number;
    return changed;
  }

  function setStatus(
    feature: Capability,
    status: CapabilityStatus,
    answered: boolean,
    number: number,
  ): boolean {
    if (statusSince[feature] > number) return false;
    statusSince[feature] = number;
    if (answered) silent.delete(feature);
    else silent.add(feature);
    if (statuses[feature] === status) return false;
    statuses = { ...statuses, [feature]: status };
    return true;
  }

  function forgetSilence(): boolean {
    const forgotten = silent.size > 0;
    for (const feature of silent) statuses = { ...statuses, [feature]: "unknown" };
    silent.clear();
    return forgotten;
  }

  return {
    reachable: () => reachable,
    statuses: () => statuses,
    startCheck: () => ++count,
    takeCall(reached, request) {
      // It's that endpoint alone.
      if (request?.othersServed) return false;
      const up = isServed(reached, request);
      if (failsAgain(up, request)) return false;
      const number = ++count;
      if (up) lastUsableCall = number;
      const flipped = setReachable(reached, number);
      const spoke = up && forgetSilence();
      if (spoke) isCheckDoubted = true;
      const feature = request && capabilityOfPath(request.path);
      const changed = feature && setStatus(feature, up ? "up" : "down", reached, number);
      return Boolean(changed) || flipped || spoke;
    },
    takeCheck(check, capabilities) {
      const answered = capabilities !== undefined;
      if (!answered && (isCheckDoubted || isRefuted(check))) return false;
      if (answered) isCheckDoubted = false;
      let changed = setReachable(answered, check);
      for (const feature of CAPABILITIES) {
        const status = capabilities ? statusFrom(capabilities[feature]) : "down";
        if (status && setStatus(feature, status, answered, check)) changed = true;
      }
      return changed;
    },
    forgetSilence() {
      failing.clear();
      const wasReachable = reachable;
      reachable = true;
      return forgetSilence() || !wasReachable;
    },
  };
}
