import type { IncomingHttpHeaders } from "node:http";

const ALLOWED_HEADERS = new Set([
  "accept-language",
  "authorization",
  "cache-control",
  "content-type",
  "if-none-match",
  "range",
]);

const PREFLIGHT_MAX_AGE_SEC = 7200;

export const CROSS_ORIGIN_HEADERS = {
  "access-control-allow-origin": "*",
  "access-control-expose-headers": "x-session, retry-after, etag, date",
};

export function preflightHeaders(headers: IncomingHttpHeaders): Record<string, string> {
  const asked = (headers["access-control-request-headers"] ?? "")
    .split(",")
    .map((name) => name.trim().toLowerCase());
  const allowed = asked.filter((name) => name.startsWith("x-") || ALLOWED_HEADERS.has(name));
  return {
    ...CROSS_ORIGIN_HEADERS,
    "access-control-allow-methods": "GET, PUT, POST, PATCH, DELETE",
    "access-control-allow-headers": allowed.join(", "),
    "access-control-max-age": String(PREFLIGHT_MAX_AGE_SEC),
  };
}
