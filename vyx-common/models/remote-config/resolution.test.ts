import { describe, expect, it } from "vitest";
import {
  ADS_CSAI_TIMEOUT_MS,
  ADS_CSAI_VAST_URL,
  ADS_ENABLED,
  API_BASE_URL,
  CONTENT_BASE_URL,
  READ_ENTRIES,
} from "./catalogue";
import { guestModeInEffect, resolveAll, resolveGuestMode, resolveValueFrom } from "./resolution";

const context = {
  environment: "dev",
  allowedHosts: ["API.example.com", "api.example.com:8443", "api_1.example.com"],
};

describe("a remote value", () => {
  it.each([
    [ADS_ENABLED, " On ", true],
    [ADS_ENABLED, "off", false],
    [ADS_ENABLED, "yes", undefined],
    [ADS_ENABLED, 1, undefined],
    [ADS_CSAI_TIMEOUT_MS, "10000", 10_000],
    [ADS_CSAI_TIMEOUT_MS, " 0750 ", 750],
    [ADS_CSAI_TIMEOUT_MS, 500, 500],
    [ADS_CSAI_TIMEOUT_MS, "10001", undefined],
    [ADS_CSAI_TIMEOUT_MS, 499, undefined],
    [ADS_CSAI_TIMEOUT_MS, "1e3", undefined],
    [ADS_CSAI_TIMEOUT_MS, "+900", undefined],
    [ADS_CSAI_TIMEOUT_MS, 900.5, undefined],
  ])("of $key given as %j counts as %j", (entry, remote, value) => {
    const resolved = resolveValueFrom(entry, { remote });
    expect(resolved.source === "remote" ? resolved.value : undefined).toBe(value);
  });
});

describe("a remote endpoint", () => {
  it.each([
    ["HTTPS://Api.Example.com/Base//", "https://api.example.com/Base"],
    ["https://api.example.com:8443", "https://api.example.com:8443"],
    ["http://api.example.com", undefined],
    ["https://api.example.com:9443", undefined],
    ["https://other.example.com", undefined],
    ["https://api.example.com/?a=1", undefined],
    ["https://api.example.com/#a", undefined],
    ["https://api.example.com@evil.example", undefined],
    ["https://api.example.com\\@evil.example", undefined],
    ["https://localhost:3190", undefined],
    ["https://api_1.example.com", undefined],
    ["javascript://api.example.com", undefined],
  ])("%s is taken as %s", (remote, value) => {
    const resolved = resolveValueFrom(API_BASE_URL, { remote }, context);
    expect(resolved.source === "remote" ? resolved.value : undefined).toBe(value);
  });

  it.each([
    ["http://localhost:3190/", "http://localhost:3190"],
    ["http://[::1]:65535", "http://[::1]:65535"],
    ["http://127.0.0.1:65536", undefined],
  ])("in the local environment, %s is taken as %s", (remote, value) => {
    const resolved = resolveValueFrom(API_BASE_URL, { remote }, { environment: "local", allowedHosts: [] });
    expect(resolved.source === "remote" ? resolved.value : undefined).toBe(value);
  });

  it("keeps the query of an ad tag, but no control character", () => {
    const tagged = (remote: string) =>
      resolveValueFrom(
        ADS_CSAI_VAST_URL,
        { remote },
        { environment: "prod", allowedHosts: ["ads.example.com"] },
      );
    const tag = "https://ads.example.com/vast/7?cb={{CACHEBUSTER}}&ip=";
    expect(tagged(tag)).toEqual({ value: tag, source: "remote" });
    expect(tagged(`${tag}\u0001`).source).toBe("default");
    expect(tagged(`${tag}#part`).source).toBe("default");
  });
});

it("resolves each key from its own remote name, then the build, then the default", () => {
  const values = resolveAll(
    READ_ENTRIES,
    {
      api_base_url: "https://api.example.com/unsuffixed",
      api_base_url_dev: "http://api.example.com/plain",
      content_base_url_dev: "https://content.example.com",
      ads_enabled: "false",
    },
    {
      values: { api_base_url: "http://built-in.example:80", content_base_url: "http://x", ads_enabled: true },
      allowedHosts: { api_base_url: ["api.example.com"], content_base_url: ["content.example.com"] },
    },
    "dev",
  );
  expect(values[API_BASE_URL.key]).toBe("http://built-in.example:80");
  expect(values[CONTENT_BASE_URL.key]).toBe("https://content.example.com");
  expect(values.ads_enabled).toBe(false);
  expect(values.ads_csai_timeout_ms_web).toBe(0);
  expect(Object.keys(values)).toEqual(READ_ENTRIES.map(({ key }) => key));
});

it("offers guest mode unless it is switched off while viewers can sign in", () => {
  expect(resolveGuestMode()).toBe(true);
  expect(resolveGuestMode("off")).toBe(false);
  expect(resolveGuestMode("off", "true")).toBe(true);
  expect(resolveGuestMode(true, "0")).toBe(false);
  expect(guestModeInEffect(false, { signInAvailable: true })).toBe(false);
  expect(guestModeInEffect(false, { signInAvailable: false })).toBe(true);
});
