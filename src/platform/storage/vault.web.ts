import type { SecureStore } from "vyx-common/models/ports";
import { browserDatabase, settled } from "./browser-database";

const KEYS = "keys";
const ITEMS = "items";
const KEY_ID = "items";

interface SealedItem {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const store = browserDatabase("vault", [KEYS, ITEMS]);

let sealingKey: Promise<CryptoKey> | undefined;

async function loadKey(): Promise<CryptoKey> {
  const held = await settled<CryptoKey | undefined>((await store(KEYS, "readonly")).get(KEY_ID));
  if (held) return held;
  const made = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  const keys = await store(KEYS, "readwrite");
  // Another tab may have stored its key meanwhile: the first one stays.
  const first = await settled<CryptoKey | undefined>(keys.get(KEY_ID));
  if (first) return first;
  await settled(keys.put(made, KEY_ID));
  return made;
}

function key(): Promise<CryptoKey> {
  sealingKey ??= loadKey().catch((error) => {
    sealingKey = undefined;
    throw error;
  });
  return sealingKey;
}

/** Text encrypted with a key that the browser stores and no script can export. */
export const vault: SecureStore = {
  async get(name) {
    const item = await settled<SealedItem | undefined>((await store(ITEMS, "readonly")).get(name));
    if (!item) return null;
    const data = await crypto.subtle.decrypt({ name: "AES-GCM", iv: item.iv }, await key(), item.data);
    return new TextDecoder().decode(data);
  },
  async set(name, value) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      { name: "AES-GCM", iv },
      await key(),
      new TextEncoder().encode(value),
    );
    const item: SealedItem = { iv, data };
    await settled((await store(ITEMS, "readwrite")).put(item, name));
  },
  async remove(name) {
    await settled((await store(ITEMS, "readwrite")).delete(name));
  },
};
