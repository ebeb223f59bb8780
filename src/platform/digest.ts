/*
 * Hashes bytes with SHA-256 through expo-crypto and returns the digest via `hexText`.
 */
import { CryptoDigestAlgorithm, digest } from "expo-crypto";
import { hexText } from "./hex-text";

export const sha256Hex = async (bytes: Uint8Array<ArrayBuffer>): Promise<string> =>
  hexText(await digest(CryptoDigestAlgorithm.SHA256, bytes));
