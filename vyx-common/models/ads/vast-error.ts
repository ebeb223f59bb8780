import { isXmlError } from "./xml";

/** The codes of the VAST standard, as error beacons carry them. */
export const VAST_ERROR = {
  xmlParse: 100,
  schema: 101,
  version: 102,
  linearity: 201,
  duration: 202,
  wrapper: 300,
  wrapperTimeout: 301,
  wrapperLimit: 302,
  noAds: 303,
  linear: 400,
  mediaTimeout: 402,
  mediaUnsupported: 403,
  mediaPlayback: 405,
  undefined: 900,
} as const;

export type VastErrorCode = (typeof VAST_ERROR)[keyof typeof VAST_ERROR];

export interface VastError extends Error {
  readonly code: VastErrorCode;
}

export const vastError = (code: VastErrorCode): VastError =>
  Object.assign(new Error(`VAST error ${code}`), { name: "VastError", code });

const isVastError = (error: unknown): error is VastError =>
  error instanceof Error && error.name === "VastError";

export function codeOf(error: unknown): VastErrorCode {
  if (isVastError(error)) return error.code;
  return isXmlError(error) ? VAST_ERROR.xmlParse : VAST_ERROR.undefined;
}
