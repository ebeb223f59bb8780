import { isAbortError } from "vyx-common/models/service";

/** One thing that a page reads from the service. */
export interface LoadSlot<Data> {
  data: Data | null;
  /** Why the last request failed. */
  error: unknown;
  loading: boolean;
}

export const LOADING: LoadSlot<never> = { data: null, error: null, loading: true };

export const loaded = <Data>(data: Data): LoadSlot<Data> => ({ data, error: null, loading: false });

/** Waits for a response; null when the request was cancelled. */
export const slotOf = <Data>(response: Promise<Data>): Promise<LoadSlot<Data> | null> =>
  response.then(loaded, (error: unknown) =>
    isAbortError(error) ? null : { data: null, error, loading: false },
  );
