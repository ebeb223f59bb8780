import type { RequestOutcome } from "../ports";
import { CAPABILITIES, type Capability, capabilityOfPath } from "./capabilities";
import type { CapabilityStatus } from "./feature-state";

export type CapabilityStatuses = Readonly<Record<Capability, CapabilityStatus>>;

const STATUS_PATH = "/status";
const UNAVAILABLE_STATUSES = [502, 503, 504];

/** Whether the service did its part, whatever it responded. */
export const isServed = (reached: boolean, request: RequestOutcome | undefined): boolean =>
  reached && !UNAVAILABLE_STATUSES.includes(request?.status ?? 0);

const everyCapability = <Value>(read: (feature: Capability) => Value) =>
  Object.fromEntries(CAPABILITIES.map((feature) => [feature, read(feature)])) as Record<Capability, Value>;

interface Refusal {
  /** Missing when it is the service as a whole. */
  feature?: Capability;
  /** The number of the first refusal since the last success. */
  since: number;
}

/** What the service says of itself: what it serves, what it refuses, and its status. */
export interface ServiceHealth {
  /** The same record until a status changes. */
  statuses(): CapabilityStatuses;
  /** Numbers a status check at its start, to tell later what has been learnt since. */
  startCheck(): number;
  /** These two return whether anything changed. */
  takeCall(request: RequestOutcome): boolean;
  takeCheck(check: number, capabilities: Readonly<Record<string, unknown>>): boolean;
}

/**
 * A feature is down while something of it is refused and nothing of it has been served since the first refusal. So an
 * endpoint that is out alone, if only for days, doesn't take the others with it each time that it is requested.
 */
export function createServiceHealth(): ServiceHealth {
  let count = 0;
  let lastCheck = 0;
  let servedAt = 0;
  const featureServedAt = everyCapability(() => 0);
  const refusals = new Map<string, Refusal>();
  let statuses = everyCapability(statusOf);

  function statusOf(feature: Capability): CapabilityStatus {
    for (const refusal of refusals.values()) {
      if (refusal.feature === undefined && refusal.since > servedAt) return "down";
      if (refusal.feature === feature && refusal.since > featureServedAt[feature]) return "down";
    }
    return featureServedAt[feature] > 0 ? "up" : "unknown";
  }

  function refuse(what: string, refusal: Refusal) {
    if (!refusals.has(what)) refusals.set(what, refusal);
  }

  function serve(what: string, feature: Capability | undefined, number: number) {
    refusals.delete(what);
    servedAt = Math.max(servedAt, number);
    if (feature) featureServedAt[feature] = Math.max(featureServedAt[feature], number);
  }

  function hasChanged(): boolean {
    const before = statuses;
    const after = everyCapability(statusOf);
    if (CAPABILITIES.every((feature) => after[feature] === before[feature])) return false;
    statuses = after;
    return true;
  }

  return {
    statuses: () => statuses,
    startCheck() {
      count += 1;
      lastCheck = count;
      return lastCheck;
    },
    takeCall(request) {
      const endpoint = request.path.split("?", 1)[0] ?? "";
      const feature = capabilityOfPath(endpoint);
      const isStatus = endpoint === STATUS_PATH;
      // What was served while the status was on its way is newer.
      const number = isStatus ? lastCheck : ++count;
      if (isServed(true, request)) serve(endpoint, feature, number);
      else if (feature || isStatus) refuse(endpoint, { ...(feature && { feature }), since: number });
      return hasChanged();
    },
    takeCheck(check, capabilities) {
      for (const feature of CAPABILITIES) {
        const what = `${STATUS_PATH} ${feature}`;
        if (capabilities[feature] === "up") serve(what, feature, check);
        if (capabilities[feature] === "down") refuse(what, { feature, since: check });
      }
      return hasChanged();
    },
  };
}
