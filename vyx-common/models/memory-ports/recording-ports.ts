import type { AnalyticsPort, Attributes, TelemetryPort } from "../ports";

export type AnalyticsCall =
  | { type: "identify"; customerId: string }
  | { type: "capture"; event: string; properties?: Attributes }
  | { type: "reset" };

export function createMemoryAnalytics(): AnalyticsPort & { readonly calls: readonly AnalyticsCall[] } {
  const calls: AnalyticsCall[] = [];
  return {
    calls,
    identify: (customerId) => void calls.push({ type: "identify", customerId }),
    capture: (event, properties) =>
      void calls.push({ type: "capture", event, ...(properties && { properties }) }),
    reset: () => void calls.push({ type: "reset" }),
  };
}

export interface TelemetryCall {
  type: "error" | "event";
  name: string;
  attrs?: Attributes;
}

export function createMemoryTelemetry(): TelemetryPort & { readonly calls: readonly TelemetryCall[] } {
  const calls: TelemetryCall[] = [];
  return {
    calls,
    recordError: (name, attrs) => void calls.push({ type: "error", name, ...(attrs && { attrs }) }),
    recordEvent: (name, attrs) => void calls.push({ type: "event", name, ...(attrs && { attrs }) }),
  };
}
