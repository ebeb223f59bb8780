import { asText } from "./coercion";

export interface UrlContext {
  readonly environment: string;
  /** Hosts as the URL must write them, port included. */
  readonly allowedHosts: readonly string[];
}

export interface AllowedUrl {
  readonly origin: string;
  readonly path: string;
  readonly query: string;
}

const LOOPBACK_HOSTS: readonly string[] = ["localhost", "127.0.0.1", "[::1]"];
const MAX_PORT = 65_535;

export const ENDPOINT_PATTERN = /^(https?):\/\/([^/?#\\@\s]+)(\/[^?#\\\s]*)?$/i;
export const TAG_PATTERN = /^(https?):\/\/([^/?#\\@\s]+)(\/[^?#\\\s]*)?(\?[^#\\\s]*)?$/i;
const AUTHORITY_PATTERN =
  /^([a-z\d](?:[a-z\d-]*[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]*[a-z\d])?)*|\[::1\])(?::(\d{1,5}))?$/;

export function allowedUrl(value: unknown, pattern: RegExp, context: UrlContext): AllowedUrl | undefined {
  const [, scheme = "", rawAuthority = "", path = "", query = ""] = asText(value)?.match(pattern) ?? [];
  const authority = rawAuthority.toLowerCase();
  const [, host, port = "0"] = authority.match(AUTHORITY_PATTERN) ?? [];
  if (!host || Number(port) > MAX_PORT) return undefined;

  const secure = scheme.toLowerCase() === "https";
  const local = context.environment === "local" && LOOPBACK_HOSTS.includes(host);
  const listed = context.allowedHosts.some((allowed) => allowed.toLowerCase() === authority);
  if (!local && !(secure && listed)) return undefined;

  return { origin: `${secure ? "https" : "http"}://${authority}`, path, query };
}

/** The base URL without a slash at its end. */
export function resolveEndpoint(value: unknown, context: UrlContext): string | undefined {
  const url = allowedUrl(value, ENDPOINT_PATTERN, context);
  return url && url.origin + url.path.replace(/\/+$/, "");
}

const holdsControlCharacter = (text: string) =>
  Array.from(text).some((character) => character < " " || character === "\u007f");

export function resolveTagUrl(value: unknown, context: UrlContext): string | undefined {
  if (holdsControlCharacter(asText(value) ?? "")) return undefined;
  const url = allowedUrl(value, TAG_PATTERN, context);
  return url && url.origin + url.path + url.query;
}
