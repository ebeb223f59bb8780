export { CONTENT_SCHEMA_VERSION } from "../content/release";
export * from "./api-client";
export * from "./api-error";
export * from "./error-text";
export * from "./http";
export * from "./matches";
export * from "./me";
export { type Fields, STATUS_TIMEOUT_MS } from "./operations";
export {
  type ConsentQuery,
  consentQueryString,
  type PlaybackParams,
  playbackQueryString,
  type SearchParams,
  screenQueryString,
  searchQueryString,
} from "./query-strings";
export * from "./response-order";
export * from "./responses";
export { responsiveTimeout } from "./responsive-timeout";
export { DEFAULT_RETRY, parseRetryAfter, type RetryPolicy } from "./retry-policy";
export { createServiceClock } from "./service-clock";
export { createServiceContact, REFRESH_PATH, type ServiceContact, SILENCE_MS } from "./service-contact";
export {
  type ApiClientOptions,
  ATTEMPT_TIMEOUT_MS,
  type CallTimeout,
  type ServiceRequest,
} from "./service-request";
