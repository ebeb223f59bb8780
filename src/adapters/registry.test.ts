import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AppEnv } from "../app/environment";

vi.mock("../app/config/toggles-adapter", () => ({ createTogglesAdapter: (kind: string) => ({ kind }) }));
vi.mock("../platform/build-config", () => ({ buildConfig: () => ({ captchaToken: "dev-captcha-ok" }) }));

const environment = (adapters: Partial<AppEnv["adapters"]> = {}, keys: AppEnv["keys"] = {}) =>
  ({
    adapters: { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console", ...adapters },
    keys,
  }) as AppEnv;

let registry: typeof import("./registry");

beforeEach(async () => {
  vi.resetModules();
  registry = await import("./registry");
  vi.spyOn(console, "debug").mockReturnValue();
  vi.spyOn(console, "warn").mockReturnValue();
});

afterEach(() => {
  vi.restoreAllMocks();
});

test("adapters are there only once initialised", () => {
  expect(registry.toggles).toThrow("Adapter toggles not initialised. Call initAdapters() first.");
  expect(registry.analytics).toThrow("Adapter analytics not initialised. Call initAdapters() first.");
  registry.initAdapters(environment());
  expect(registry.toggles()).toEqual({ kind: "remote" });
  expect(registry.passkeys()).toBe(registry.passkeys());
});

test("analytics reach the console only with consent", () => {
  registry.initAdapters(environment());
  registry.analytics().capture("early");
  registry.setAnalyticsConsent({ analyticsAllowed: () => false });
  registry.analytics().capture("refused");
  expect(console.debug).not.toHaveBeenCalled();
  registry.setAnalyticsConsent({ analyticsAllowed: () => true });
  registry.analytics().capture("opened", { page: "home" });
  expect(console.debug).toHaveBeenCalledExactlyOnceWith("[analytics:capture] %s", "opened", { page: "home" });
});

test("telemetry names the provider that would send it", () => {
  registry.initAdapters(environment());
  registry.telemetry().recordError("boom");
  registry.initAdapters(environment({ telemetry: "other" }));
  registry.telemetry().recordEvent("started", { ms: 5 });
  expect(console.warn).toHaveBeenCalledExactlyOnceWith("[telemetry:error] %s", "boom");
  expect(console.debug).toHaveBeenCalledExactlyOnceWith("[newRelic:event] %s", "started", { ms: 5 });
});

test("a captcha needs a provider unless there is none", async () => {
  registry.initAdapters(environment());
  expect(await registry.captcha().getToken("signin")).toBe("dev-captcha-ok");
  registry.initAdapters(environment({ captcha: "turnstile" }));
  await expect(registry.captcha().getToken("signin")).rejects.toThrow("needs a site key");
  registry.initAdapters(environment({ captcha: "turnstile" }, { turnstileSiteKey: "key" }));
  await expect(registry.captcha().getToken("signin")).rejects.toThrow("not implemented yet");
});
