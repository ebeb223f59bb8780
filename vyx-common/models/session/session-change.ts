import type { HttpResponse } from "../service";
import { isRecord } from "../values";

/** Session update that comes with a response. Absent members change nothing. */
export interface SessionChange {
  accessToken?: string;
  /** Seconds. */
  expiresIn?: number;
  refreshToken?: string;
  /** The sign-in step that is still open. */
  pending?: string | null;
  activeProfile?: string | null;
  ended?: boolean;
}

const ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

/** Fails on a character outside the alphabet and on bytes that are not UTF-8. */
export function decodeBase64Url(text: string): string {
  let waiting = 0;
  let bits = 0;
  let escaped = "";
  for (const character of text.replace(/=+$/, "")) {
    const value = ALPHABET.indexOf(character);
    if (value < 0) throw new Error("not base64url");
    bits = ((bits << 6) | value) & 0xfff;
    waiting += 6;
    if (waiting >= 8) {
      waiting -= 8;
      escaped += `%${((bits >> waiting) & 0xff).toString(16).padStart(2, "0")}`;
    }
  }
  return decodeURIComponent(escaped);
}

async function readChange(response: HttpResponse): Promise<unknown> {
  const header = response.headers.get("x-session");
  if (header) return JSON.parse(decodeBase64Url(header));
  if (!response.headers.get("content-type")?.includes("json")) return undefined;
  const reading = response.json();
  // The caller gets what was read here: a device takes long to read a response twice.
  response.json = () => reading;
  const body = await reading;
  return isRecord(body) ? body.session : undefined;
}

/** The session change that comes with a response. A broken one counts as none. */
export async function changeOf(response: HttpResponse): Promise<SessionChange | undefined> {
  const change = await readChange(response).catch(() => undefined);
  return isRecord(change) ? change : undefined;
}

export const endsSession = (change: SessionChange): boolean => change.ended === true && !change.accessToken;
