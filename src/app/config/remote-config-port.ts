/*
 * Wraps a lazily loaded remote configuration client as a port whose reads and fetches answer with
 * `{}`, null or false when the client is absent or fails. Control starts in `fetchAndActivate`,
 * which loads the client once and then attaches the real-time listener. That attachment exists
 * only while the client is loaded, somebody listens and the application is not in the background.
 * Updates are activated first and told to the listeners afterwards; an error detaches and sets a
 * timer that attaches again. `attachment`, `cancelRetry` and `failures` are shared by all of these
 * steps.
 */
import type { LifecyclePort, RemoteConfigPort, Timers, Unsubscribe } from "vyx-common/models/ports";
import { createLifecycle } from "../../platform/lifecycle";
import { loadFirebaseSdk, type RemoteConfigClient } from "../../platform/network/remote-config-client";
import { createTimers } from "../../platform/timers";

export const MINIMUM_FETCH_INTERVAL_MS = 3_600_000;
export const FETCH_TIMEOUT_MS = 10_000;
/** The waits after the first, the second and each later failure in a row. */
export const LISTENER_RETRY_MS = [30_000, 120_000, 600_000] as const;

type LoadClient = () => Promise<RemoteConfigClient | null>;

interface PortOptions {
  readonly lifecycle?: LifecyclePort;
  readonly timers?: Pick<Timers, "after">;
  readonly log?: (text: string) => void;
}

/** The port of the run; one that does nothing where the build has no remote configuration set up. */
export const createRemoteConfig = (
  configured: boolean,
  loader: LoadClient = loadFirebaseSdk,
  options: PortOptions = {},
): RemoteConfigPort => firebaseRemoteConfig(configured ? loader : undefined, options);

export function firebaseRemoteConfig(
  loader: LoadClient | undefined,
  {
    lifecycle = createLifecycle(),
    timers = createTimers(),
    log = (text) => console.warn(text),
  }: PortOptions = {},
): RemoteConfigPort {
  const listeners = new Set<(changedKeys: readonly string[]) => void>();
  let loading: Promise<RemoteConfigClient | null> | undefined;
  let client: RemoteConfigClient | null = null;
  let watching = false;
  let inBackground = false;

  // Callbacks of an attachment count only while it is the current one.
  let attachment: { remove?: Unsubscribe } | undefined;
  let cancelRetry: Unsubscribe | undefined;
  let failures = 0;

  async function load(): Promise<RemoteConfigClient | null> {
    client = (await loader?.()) ?? null;
    client?.configure({
      minimumFetchIntervalMs: MINIMUM_FETCH_INTERVAL_MS,
      fetchTimeoutMs: FETCH_TIMEOUT_MS,
    });
    return client;
  }

  function loadedClient(): Promise<RemoteConfigClient | null> {
    // Calls made at the same time share one load. A failed one is forgotten, so the next fetch
    // tries again, while a loader that answered null is not asked twice. The client is cleared
    // because `configure` may have thrown after it was assigned.
    loading ??= load().catch(() => {
      loading = undefined;
      client = null;
      return null;
    });
    return loading;
  }

  function attach() {
    // Callers need not know which condition was missing: each calls this when its own part
    // changes, and the last one to be met attaches.
    if (attachment || inBackground || !client || listeners.size === 0) return;
    cancelRetry?.();
    cancelRetry = undefined;
    const own: { remove?: Unsubscribe } = {};
    // Set before subscribing, since the client may report an error from within `onConfigUpdate`.
    // `detach` then finds no `remove` yet, and the check after the call removes the subscription
    // instead.
    attachment = own;
    try {
      own.remove = client.onConfigUpdate(
        (names) => {
          if (attachment === own) void tellUpdate(names);
        },
        (error) => {
          if (attachment === own) retryLater(error);
        },
      );
      if (attachment !== own) removeQuietly(own);
    } catch (error) {
      if (attachment === own) retryLater(error);
    }
  }

  async function tellUpdate(names: readonly string[]) {
    // An arriving update shows that the listener works, so the next failure is logged again and
    // waits the shortest time.
    failures = 0;
    try {
      await client?.activate();
    } catch {
      return;
    }
    // A copy, so that a listener may add or remove listeners without changing this round.
    for (const listener of [...listeners]) listener(names);
  }

  function detach() {
    cancelRetry?.();
    cancelRetry = undefined;
    const last = attachment;
    attachment = undefined;
    if (last) removeQuietly(last);
  }

  function retryLater(error: unknown) {
    detach();
    if (failures === 0) {
      log(`[remote-config] real-time listener failed (${codeOf(error)}); retrying with a back-off`);
    }
    // With `failures` at 0, 1 and 2 the waits are 30, 120 and 600 seconds; at 3 the index finds
    // nothing and the last wait is used again.
    const wait = LISTENER_RETRY_MS[failures] ?? LISTENER_RETRY_MS[2];
    failures += 1;
    cancelRetry = timers.after(wait, () => {
      cancelRetry = undefined;
      attach();
    });
  }

  function watchLifecycle() {
    if (watching) return;
    watching = true;
    lifecycle.subscribe((state) => {
      // Every state but "background" counts as a return, and starts the back-off afresh.
      inBackground = state === "background";
      if (inBackground) {
        detach();
      } else {
        failures = 0;
        attach();
      }
    });
  }

  return {
    async fetchAndActivate() {
      if (!loader) return false;
      watchLifecycle();
      const loaded = await loadedClient();
      if (!loaded) return false;
      // Attached before the fetch, so that updates still arrive when the fetch fails.
      attach();
      try {
        await loaded.fetchAndActivate();
        return true;
      } catch {
        return false;
      }
    },
    onUpdate(listener) {
      listeners.add(listener);
      attach();
      return () => {
        listeners.delete(listener);
        if (listeners.size === 0) detach();
      };
    },
    getAll() {
      try {
        return client?.remoteValues() ?? {};
      } catch {
        return {};
      }
    },
    lastFetched() {
      try {
        const fetchedAt = client?.fetchTimeMillis() ?? 0;
        return fetchedAt > 0 ? fetchedAt : null;
      } catch {
        return null;
      }
    },
  };
}

function removeQuietly({ remove }: { remove?: Unsubscribe }) {
  try {
    remove?.();
  } catch {
    // The client has dropped the subscription itself.
  }
}

// Only a short plain code is logged: the error's text may hold anything.
function codeOf(error: unknown): string {
  // A code such as `config/unavailable` is logged as it is; one with a space, or longer than 64
  // characters, becomes "unknown".
  const code = typeof error === "object" && error !== null && "code" in error ? error.code : undefined;
  return typeof code === "string" && /^[\w/-]{1,64}$/.test(code) ? code : "unknown";
}
