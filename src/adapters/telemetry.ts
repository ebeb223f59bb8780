import type { Attributes, TelemetryPort } from "vyx-common/models/ports";

export interface TelemetryKeys {
  appToken?: string;
  licenseKey?: string;
}

/** Writes to the console only; the keys are for a provider that sends. */
export function createTelemetryAdapter(kind: string, _keys: TelemetryKeys): TelemetryPort {
  const source = kind === "console" ? "telemetry" : "newRelic";
  return {
    recordError: (name, attrs) => console.warn(`[${source}:error] %s`, name, ...(attrs ? [attrs] : [])),
    recordEvent: (name, attrs) => console.debug(`[${source}:event] %s`, name, ...(attrs ? [attrs] : [])),
  };
}

const STACK_TRACE_LENGTH = 2000;

/** Telemetry attributes of a thrown value. */
export function errorAttributes(thrown: unknown): Attributes {
  const error = thrown instanceof Error ? thrown : new Error(String(thrown));
  return {
    "error.type": error.name,
    "error.message": error.message,
    ...(error.stack && { "error.stack_trace": error.stack.slice(0, STACK_TRACE_LENGTH) }),
  };
}
