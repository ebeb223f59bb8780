import { useCallback, useEffect, useState } from "react";
import { type KidsPolicy, loadPolicy } from "../models/profiles";
import { isAbortError } from "../models/service";
import { useApi } from "./api-provider";
import { type PolicyLoad, policyFailed, policyRead, policyState } from "./policy-load";

export type KidsPolicyState = ReturnType<typeof useKidsPolicy>;

/** A profile's kids policy. Without a profile there is none, and nothing is requested. */
export function useKidsPolicy(profileId?: string | null) {
  const client = useApi();
  const [load, setLoad] = useState<PolicyLoad<KidsPolicy> | null>(null);
  const [tick, setTick] = useState(0);
  const reload = useCallback(() => setTick((current) => current + 1), []);

  useEffect(() => {
    if (!profileId) return;
    const request = new AbortController();
    loadPolicy(client, profileId, request.signal).then(
      (policy) => {
        if (!request.signal.aborted) setLoad(policyRead(profileId, tick, policy));
      },
      (error: unknown) => {
        if (request.signal.aborted || isAbortError(error)) return;
        setLoad((previous) => policyFailed(profileId, tick, error, previous));
      },
    );
    return () => request.abort();
  }, [client, profileId, tick]);

  return { ...policyState(load, profileId, tick), reload };
}
