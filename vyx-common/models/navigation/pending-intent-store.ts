import type { StoragePort } from "../ports";

const PENDING_INTENT_KEY = "pending-intent";

export interface StoredIntent {
  feature: string;
  targetId?: string;
  returnTo?: string;
}

/** The one action that waits for an account, kept on the device. Storage failures reach the caller. */
export interface PendingIntentStore {
  peek(): Promise<StoredIntent | null>;
  save(feature: string, targetId?: string, returnTo?: string): Promise<void>;
  /** Takes the intent when it is for that feature, and for that target when one is given. */
  consume(feature: string, targetId?: string): Promise<boolean>;
  clear(): Promise<void>;
}

const textOr = (value: unknown) => (typeof value === "string" ? value : undefined);

function intentFrom(text: string | null): StoredIntent | null {
  try {
    const { feature, targetId, returnTo } = JSON.parse(text || "{}");
    if (typeof feature !== "string") return null;
    return { feature, targetId: textOr(targetId), returnTo: textOr(returnTo) };
  } catch {
    return null;
  }
}

export function createPendingIntentStore(storage: StoragePort): PendingIntentStore {
  const peek = async () => intentFrom(await storage.get(PENDING_INTENT_KEY));
  const clear = () => storage.remove(PENDING_INTENT_KEY);
  return {
    peek,
    clear,
    save: (feature, targetId, returnTo) =>
      storage.set(PENDING_INTENT_KEY, JSON.stringify({ feature, targetId, returnTo })),
    async consume(feature, targetId) {
      const held = await peek();
      if (held?.feature !== feature || (targetId && targetId !== held.targetId)) return false;
      await clear();
      return true;
    },
  };
}
