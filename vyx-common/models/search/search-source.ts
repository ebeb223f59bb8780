import { servedInTime, servedOrHeld } from "../content";
import { isAbortError } from "../service";
import type { LocalSearch } from "./device/local-search";

export const isCancel = (error: unknown, signal: AbortSignal | undefined): boolean =>
  isAbortError(error) || signal?.aborted === true;

interface SearchSources<T> {
  served(): Promise<T>;
  /** Nothing where the device has no release. */
  found(): Promise<T | undefined> | T | undefined;
  /** Whether the device's answer is worse than waiting on, for as long as the service can still respond. */
  isPoor?(own: T): boolean;
}

/** From the service, or from the device while the service can't search, when it fails and when it is late. */
export async function serviceOrDevice<T>(
  { served, found, isPoor = () => false }: SearchSources<T>,
  signal?: AbortSignal,
  local?: LocalSearch,
): Promise<T> {
  const offline = local?.offline() ? await found() : undefined;
  if (offline) return offline;
  async function foundGood() {
    const own = await found();
    return own === undefined || isPoor(own) ? undefined : own;
  }
  try {
    if (!local) return await served();
    const { onOffline } = local;
    const known = onOffline ? servedOrHeld(served(), async () => found(), onOffline) : served();
    return await servedInTime(known, foundGood);
  } catch (error) {
    const instead = isCancel(error, signal) ? undefined : await found();
    if (!instead) throw error;
    return instead;
  }
}
