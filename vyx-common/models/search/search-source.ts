import { servedOrHeld } from "../content";
import { isAbortError } from "../service";
import type { LocalSearch } from "./device/local-search";

export const isCancel = (error: unknown, signal: AbortSignal | undefined): boolean =>
  isAbortError(error) || signal?.aborted === true;

interface SearchSources<T> {
  served(): Promise<T>;
  /** Nothing where the device has no release. */
  found(): Promise<T | undefined> | T | undefined;
}

/** From the service, or from the device while the service can't search and when it fails. */
export async function serviceOrDevice<T>(
  { served, found }: SearchSources<T>,
  signal?: AbortSignal,
  local?: LocalSearch,
): Promise<T> {
  const offline = local?.offline() ? await found() : undefined;
  if (offline) return offline;
  try {
    return await (local ? servedOrHeld(served(), async () => found(), local.onOffline) : served());
  } catch (error) {
    const instead = isCancel(error, signal) ? undefined : await found();
    if (!instead) throw error;
    return instead;
  }
}
