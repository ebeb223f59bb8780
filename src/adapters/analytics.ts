import type { AnalyticsPort } from "vyx-common/models/ports";

/** Writes to the console only; the key is for a provider that sends. */
export function createAnalyticsAdapter(kind: string, _apiKey: string | undefined): AnalyticsPort {
  const source = kind === "console" ? "analytics" : "posthog";
  return {
    identify: (customerId) => console.debug(`[${source}:identify] %s`, customerId),
    capture: (event, properties) =>
      console.debug(`[${source}:capture] %s`, event, ...(properties ? [properties] : [])),
    reset: () => console.debug(`[${source}:reset]`),
  };
}
