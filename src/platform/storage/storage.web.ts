import type { StoragePort } from "vyx-common/models/ports";
import { browserDatabase, settled } from "./browser-database";

// `localStorage` has room for five million characters in all, and the stored content release can outgrow that.
const LONGEST_VALUE = 500_000;
/** Placeholder in `localStorage` for a longer value. */
const KEPT_ELSEWHERE = "kept in IndexedDB";
const LONG_VALUES = "values";

const store = browserDatabase("storage", [LONG_VALUES]);

const isElsewhere = (key: string) => localStorage.getItem(key) === KEPT_ELSEWHERE;

async function forgetLongValue(key: string): Promise<void> {
  await settled((await store(LONG_VALUES, "readwrite")).delete(key));
}

async function get(key: string): Promise<string | null> {
  if (!isElsewhere(key)) return localStorage.getItem(key);
  const value: unknown = await settled((await store(LONG_VALUES, "readonly")).get(key));
  return typeof value === "string" ? value : null;
}

async function set(key: string, value: string): Promise<void> {
  if (value.length > LONGEST_VALUE) {
    await settled((await store(LONG_VALUES, "readwrite")).put(value, key));
    localStorage.setItem(key, KEPT_ELSEWHERE);
    return;
  }
  const wasElsewhere = isElsewhere(key);
  localStorage.setItem(key, value);
  if (wasElsewhere) await forgetLongValue(key);
}

async function remove(key: string): Promise<void> {
  const wasElsewhere = isElsewhere(key);
  localStorage.removeItem(key);
  if (wasElsewhere) await forgetLongValue(key);
}

const turns = new Map<string, Promise<void>>();

/** Writing a long value takes time: later operations on its key wait for it. */
function inTurn<Result>(key: string, work: () => Promise<Result>): Promise<Result> {
  const done = (turns.get(key) ?? Promise.resolve()).then(work);
  const isOver = () => {};
  turns.set(key, done.then(isOver, isOver));
  return done;
}

export const createStorage = (): StoragePort => ({
  get: (key) => inTurn(key, () => get(key)),
  set: (key, value) => inTurn(key, () => set(key, value)),
  remove: (key) => inTurn(key, () => remove(key)),
});
