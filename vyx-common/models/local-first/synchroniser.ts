import type { AvailabilityModel } from "../availability";
import type { Timers } from "../ports";
import { ApiError } from "../service";
import type { PassResult } from "./local-first-store";
import { GUEST } from "./local-model";
import type { OwnerSession } from "./owner-session";
import type { Ownership } from "./ownership";
import { takeState } from "./service-state";
import { readState, runSyncPass, type SyncApi } from "./sync-pass";
import { type Backoff, createSyncRetry } from "./sync-retry";

interface SynchroniserOptions {
  api: SyncApi;
  ownership: Ownership;
  timers: Pick<Timers, "after">;
  availability?: Pick<AvailabilityModel, "featureState">;
  random: () => number;
  backoff: Backoff;
  /** Called after a pass that the service took changes from. */
  delivered?: () => void;
}

interface Work<Result> {
  session: OwnerSession;
  done: Promise<Result>;
}

export interface Synchroniser {
  flush(): Promise<PassResult>;
  refresh(): Promise<boolean>;
  /** Begins with a new owner, without what the earlier one had to wait for. */
  restart(): void;
  /** Waits for what is under way. */
  idle(): Promise<void>;
  stop(): void;
}

/** Decides when the owner's changes are sent and the service's state is read. One pass runs at a time. */
export function createSynchroniser(options: SynchroniserOptions): Synchroniser {
  const { api, ownership, timers, availability, random, backoff } = options;
  const retry = createSyncRetry({ timers, random, backoff, run: () => void flush() });
  let pass: Work<PassResult> | undefined;
  let reading: Work<boolean> | undefined;
  let stopped = false;

  function resultOf(failure: { error: unknown } | undefined): PassResult {
    if (!failure) return "sent";
    const { error } = failure;
    return error instanceof ApiError && [401, 409].includes(error.status) ? "not-signed-in" : "failed";
  }

  async function run(session: OwnerSession): Promise<PassResult> {
    let hasSent = false;
    const answered = () => {
      hasSent = true;
      retry.reset();
      ownership.releaseGuest();
    };
    // The service may have nothing for a profile that the next start could still give to another.
    await ownership.stored();
    const failure = await runSyncPass(api, session, answered).catch((error: unknown) => ({ error }));
    pass = undefined;
    if (hasSent) options.delivered?.();
    if (failure) retry.schedule(failure.error);
    const result = resultOf(failure);
    // Also when there was nothing to send: other devices have changed things too.
    if (session.reads === 0 && result !== "not-signed-in" && !retry.isScheduled()) void refresh();
    return result;
  }

  async function flush(): Promise<PassResult> {
    for (;;) {
      const switching = ownership.switching();
      if (!switching && pass?.session === ownership.session()) return pass.done;
      const earlier = switching ?? pass?.done;
      if (!earlier) break;
      await earlier;
    }
    const session = ownership.session();
    if (session.owner === GUEST) return "guest";
    if (stopped) return "down";
    ownership.takeFromGuest();
    const isAvailable = !availability || availability.featureState("sync").state === "available";
    if (!isAvailable || retry.mustWait()) return "down";
    ownership.releaseGuest();
    const done = run(session);
    pass = { session, done };
    return done;
  }

  async function readAll(session: OwnerSession): Promise<boolean> {
    const entries = await readState(api, session);
    if (reading?.session === session) reading = undefined;
    if (!entries) return false;
    session.reads += 1;
    session.hold(takeState(session.data(), entries));
    return true;
  }

  async function refresh(): Promise<boolean> {
    const session = ownership.session();
    if (session.owner === GUEST || session.signal.aborted) return false;
    if (reading?.session !== session) reading = { session, done: readAll(session).catch(() => false) };
    return reading.done;
  }

  return {
    flush,
    refresh,
    restart() {
      retry.reset();
      if (ownership.session().owner !== GUEST) void flush();
    },
    async idle() {
      for (;;) {
        const work = ownership.switching() ?? pass?.done ?? reading?.done;
        if (!work) return;
        await work;
      }
    },
    stop() {
      stopped = true;
      retry.reset();
    },
  };
}
