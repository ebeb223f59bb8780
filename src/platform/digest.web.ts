/*
 * Hashes with Web Crypto, whose `subtle` browsers offer only in secure contexts.
 */
import { hexText } from "./hex-text";

export const sha256Hex = async (bytes: Uint8Array<ArrayBuffer>): Promise<string> =>
  hexText(await crypto.subtle.digest("SHA-256", bytes));
