import { type ApiClient, ApiError, PROFILE_CHANGED } from "../service";
import { settleConflicts, takeAccepted, takeResult } from "./service-state";
import { chunkKeys, type SyncStateEntry, toChange } from "./sync-records";
import type { Tenure } from "./tenure";

export const SYNC_BATCH_CEILING = 200;
const SYNC_CYCLES = 3;

export type SyncApi = Pick<ApiClient, "postSync" | "getSyncResults" | "getSyncState">;

interface Failure {
  error: unknown;
}

async function ask<Answer>(
  { signal }: Tenure,
  request: () => Promise<Answer>,
): Promise<{ answer: Answer } | Failure> {
  const over = { error: new ApiError(409, PROFILE_CHANGED) };
  if (signal.aborted) return over;
  try {
    const answer = await request();
    return signal.aborted ? over : { answer };
  } catch (error) {
    return signal.aborted ? over : { error };
  }
}

async function askForItems<Item>(tenure: Tenure, request: () => Promise<{ items: readonly Item[] }>) {
  const reply = await ask(tenure, request);
  const items: unknown = "answer" in reply ? reply.answer?.items : undefined;
  return Array.isArray(items) ? (items as readonly Item[]) : undefined;
}

/** The service's whole state; nothing when it can't be read. */
export async function readState(
  api: SyncApi,
  tenure: Tenure,
): Promise<readonly SyncStateEntry[] | undefined> {
  for (;;) {
    const { heard } = tenure;
    const entries = await askForItems(tenure, () => api.getSyncState(tenure.signal, tenure.owner));
    // The answer can be older than what was heard while it was under way.
    if (!entries || tenure.heard === heard) return entries;
  }
}

/**
 * Sends what is queued and reads what became of it. Answers the failure that ended the sending, if any.
 * `answered` is called after each batch that the service has answered.
 */
export async function runSyncPass(
  api: SyncApi,
  tenure: Tenure,
  answered: () => void,
): Promise<Failure | undefined> {
  const itemsIn = (wanted: "queued" | "accepted" | "conflict") =>
    tenure.data().outbox.items.filter(({ state }) => state === wanted);

  async function sendQueue(): Promise<Failure | undefined> {
    for (;;) {
      const batch = itemsIn("queued").slice(0, SYNC_BATCH_CEILING);
      if (batch.length === 0) return undefined;
      for (const { key } of batch) {
        tenure.inFlight.add(key);
        tenure.sent.add(key);
      }
      const reply = await ask(tenure, () => api.postSync({ items: batch.map(toChange) }, tenure.owner));
      tenure.inFlight.clear();
      if ("error" in reply) return reply;

      const accepted = new Set(reply.answer?.accepted);
      const isAnyAccepted = batch.some(({ key }) => accepted.has(key));
      if (isAnyAccepted) tenure.hold(takeAccepted(tenure.data(), accepted));
      answered();
      if (!isAnyAccepted) return undefined;
    }
  }

  /** Answers how many changes are to be sent again. */
  async function resolveConflicts(): Promise<number> {
    const entries = itemsIn("conflict").length > 0 ? await readState(api, tenure) : undefined;
    if (!entries) return 0;
    const { data, resent } = settleConflicts(tenure.data(), entries, tenure.enqueue);
    tenure.heard += 1;
    tenure.hold(data);
    return resent;
  }

  /** Answers how many changes are to be sent again. */
  async function readResults(): Promise<number> {
    let unknown = 0;
    for (const keys of chunkKeys(itemsIn("accepted").map(({ key }) => key))) {
      const results = await askForItems(tenure, () => api.getSyncResults(keys, tenure.signal, tenure.owner));
      if (!results) break;
      unknown += results.filter(({ outcome }) => outcome === "unknown").length;
      tenure.heard += 1;
      tenure.hold(results.reduce(takeResult, tenure.data()));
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
