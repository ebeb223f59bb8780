import { createHash, randomBytes, scryptSync, timingSafeEqual } from "node:crypto";

export interface StoredSecret {
  salt: string;
  hash: string;
}

const HASH_BYTES = 32;

export function storeSecret(text: string): StoredSecret {
  const salt = randomBytes(16).toString("hex");
  return { salt, hash: scryptSync(text, salt, HASH_BYTES).toString("hex") };
}

export function isSecret(stored: StoredSecret, text: string): boolean {
  return timingSafeEqual(scryptSync(text, stored.salt, HASH_BYTES), Buffer.from(stored.hash, "hex"));
}

export const newToken = () => randomBytes(32).toString("base64url");

export const tokenDigest = (token: string) => createHash("sha256").update(token).digest("hex");
