import type { AvailabilityModel } from "../availability";
import type { Unsubscribe } from "../ports";
import { ApiError, isAbortError, responsiveTimeout } from "../service";

/** The service, or the held release. */
export type ReadSource = "api" | "content";

interface SourceInput {
  session: { readonly signedIn: boolean };
  availability: Pick<AvailabilityModel, "connection" | "capability">;
}

export function chooseSource({ session, availability }: SourceInput): ReadSource {
  if (!session.signedIn || availability.connection() !== "online") return "content";
  return availability.capability("content") === "down" ? "content" : "api";
}

export const pickSource = <T>(input: SourceInput, sources: Readonly<Record<ReadSource, T>>): T =>
  sources[chooseSource(input)];

/**
 * The service's response, or the device's own, a refusal included, as soon as the service is known to be out of reach.
 * Without one, goes on waiting for the service.
 */
export function servedOrHeld<T>(
  served: Promise<T>,
  held: () => Promise<T | undefined>,
  onOutage: (listener: () => void) => Unsubscribe,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const stop = onOutage(() => {
      held().then((found) => {
        if (found !== undefined) resolve(found);
      }, reject);
    });
    served.then(resolve, reject).finally(stop);
  });
}

/** How long a viewer waits for the service alone, where the device has as good an answer. */
export const PATIENCE_MS = 4000;

/**
 * The service's response, or the device's own answer once it is late. What arrives later still is dropped, so that
 * nothing moves under the viewer.
 */
export const servedInTime = <T>(served: Promise<T>, held: () => Promise<T | undefined>): Promise<T> =>
  servedOrHeld(served, held, (listener) => responsiveTimeout(PATIENCE_MS, listener));

/**
 * The service's response, however late, for what only the service knows all of. `standIn` gets the device's own answer
 * meanwhile, once the service is late.
 */
export function servedAfterAll<T>(
  served: Promise<T>,
  held: () => Promise<T>,
  standIn: (own: T) => void,
): Promise<T> {
  // What the device doesn't have is waited for.
  const stop = responsiveTimeout(PATIENCE_MS, () => void held().then(standIn, () => {}));
  return served.finally(stop);
}

const OUTAGE_STATUSES: readonly number[] = [0, 502, 503, 504];

/** Whether a failed read says that the service is out of reach, and not that it refused. */
export function isOutage(error: unknown): boolean {
  if (isAbortError(error)) return false;
  // HTTP clients fail with a plain type error when no response arrives at all.
  return error instanceof ApiError ? OUTAGE_STATUSES.includes(error.status) : error instanceof TypeError;
}
