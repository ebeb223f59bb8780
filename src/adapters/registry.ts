import { type AnalyticsConsent, gateAnalytics } from "vyx-common/models/consent";
import type { AnalyticsPort, CaptchaPort, PasskeysPort, TelemetryPort } from "vyx-common/models/ports";
import { createTogglesAdapter } from "../app/config/toggles-adapter";
import type { AppEnv } from "../app/environment";
import { createAnalyticsAdapter } from "./analytics";
import { createCaptchaAdapter } from "./captcha";
import { createPasskeysAdapter } from "./passkeys";
import { createTelemetryAdapter } from "./telemetry";

interface Adapters {
  toggles: ReturnType<typeof createTogglesAdapter>;
  captcha: CaptchaPort;
  telemetry: TelemetryPort;
  analytics: AnalyticsPort;
}

let adapters: Adapters | undefined;
let passkeysAdapter: PasskeysPort | undefined;
let analyticsConsent: AnalyticsConsent | undefined;

function adapter<Name extends keyof Adapters>(name: Name): Adapters[Name] {
  if (!adapters) throw new Error(`Adapter ${name} not initialised. Call initAdapters() first.`);
  return adapters[name];
}

/** Builds the adapters that the environment names. */
export function initAdapters({ adapters: kinds, keys }: AppEnv): void {
  adapters = {
    toggles: createTogglesAdapter(kinds.toggles),
    captcha: createCaptchaAdapter(kinds.captcha, keys.turnstileSiteKey),
    telemetry: createTelemetryAdapter(kinds.telemetry, {
      appToken: keys.newRelicAppToken,
      licenseKey: keys.newRelicLicenseKey,
    }),
    analytics: gateAnalytics(createAnalyticsAdapter(kinds.analytics, keys.posthogApiKey), {
      analyticsAllowed: () => analyticsConsent?.analyticsAllowed() === true,
    }),
  };
}

export const toggles = () => adapter("toggles");
export const captcha = () => adapter("captcha");
export const telemetry = () => adapter("telemetry");
export const analytics = () => adapter("analytics");

export function passkeys(): PasskeysPort {
  passkeysAdapter ??= createPasskeysAdapter();
  return passkeysAdapter;
}

export function setPasskeysAdapter(replacement: PasskeysPort): void {
  passkeysAdapter = replacement;
}

/** Until a source is installed, nothing reaches the analytics adapter. */
export function setAnalyticsConsent(source: AnalyticsConsent): void {
  analyticsConsent = source;
}
