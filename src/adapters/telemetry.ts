import type { TelemetryPort } from "vyx-common/models/ports";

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
