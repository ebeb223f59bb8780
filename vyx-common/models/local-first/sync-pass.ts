import { type ApiClient, ApiError, PROFILE_CHANGED } from "../service";
import type { OwnerSession } from "./owner-session";
import { settleable, settleConflicts, takeAccepted, takeResult } from "./service-state";
import { chunkKeys, type SyncStateEntry, toChange } from "./sync-records";

export const SYNC_BATCH_CEILING = 200;
const SYNC_CYCLES = 3;

export type SyncApi = Pick<ApiClient, "postSync" | "getSyncResults" | "getSyncState">;

interface Failure {
  error: unknown;
}

async function ask<Body>(
  { signal }: OwnerSession,
  request: () => Promise<Body>,
): Promise<{ response: Body } | Failure> {
  const over = { error: new ApiError(409, PROFILE_CHANGED) };
  if (signal.aborted) return over;
  try {
    const response = await request();
    return signal.aborted ? over : { response };
  } catch (error) {
    return signal.aborted ? over : { error };
  }
}

async function askForItems<Item>(session: OwnerSession, request: () => Promise<{ items: readonly Item[] }>) {
  const reply = await ask(session, request);
  return "response" in reply ? reply.response.items : undefined;
}

/** The service's whole state; nothing when it can't be read. */
export async function readState(
  api: SyncApi,
  session: OwnerSession,
): Promise<readonly SyncStateEntry[] | undefined> {
  for (;;) {
    const { revision } = session;
    const entries = await askForItems(session, () => api.getSyncState(session.signal, session.owner));
    // The response can be older than what was applied while it was under way.
    if (!entries || session.revision === revision) return entries;
  }
}

/**
 * Sends what is queued and reads what became of it. Returns the failure that ended the sending, if any.
 * `answered` is called after each batch that the service has responded to.
 */
export async function runSyncPass(
  api: SyncApi,
  session: OwnerSession,
  answered: () => void,
): Promise<Failure | undefined> {
  const itemsIn = (wanted: "queued" | "accepted") =>
    session.data().outbox.items.filter(({ state }) => state === wanted);

  async function sendQueue(): Promise<Failure | undefined> {
    for (;;) {
      const batch = itemsIn("queued").slice(0, SYNC_BATCH_CEILING);
      if (batch.length === 0) return undefined;
      for (const { key } of batch) {
        session.inFlight.add(key);
        session.sent.add(key);
      }
      const reply = await ask(session, () => api.postSync({ items: batch.map(toChange) }, session.owner));
      session.inFlight.clear();
      if ("error" in reply) return reply;

      const accepted = new Set(reply.response.accepted);
      const isAnyAccepted = batch.some(({ key }) => accepted.has(key));
      if (isAnyAccepted) session.hold(takeAccepted(session.data(), accepted));
      answered();
      if (!isAnyAccepted) return undefined;
    }
  }

  /** Returns how many changes are to be sent again. */
  async function resolveConflicts(): Promise<number> {
    const entries = settleable(session.data().outbox).length > 0 ? await readState(api, session) : undefined;
    if (!entries) return 0;
    const { data, resent } = settleConflicts(session.data(), entries, session.enqueue);
    session.revision += 1;
    session.hold(data);
    return resent;
  }

  /** Returns how many changes are to be sent again. */
  async function readResults(): Promise<number> {
    let unknown = 0;
    for (const keys of chunkKeys(itemsIn("accepted").map(({ key }) => key))) {
      const results = await askForItems(session, () =>
        api.getSyncResults(keys, session.signal, session.owner),
      );
      if (!results) break;
      unknown += results.filter(({ outcome }) => outcome === "unknown").length;
      session.revision += 1;
      session.hold(results.reduce(takeResult, session.data()));
    }
    return unknown + (await resolveConflicts());
  }

  await readResults();
  for (let cycle = 0; cycle < SYNC_CYCLES; cycle++) {
    const failure = await sendQueue();
    if (failure) return failure;
    if ((await readResults()) === 0) break;
  }
  return undefined;
}
