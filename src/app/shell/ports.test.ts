/*
 * Checks that `createPorts` refuses to work without adapters, returns the full set of ports and
 * hands on the application's shared instances. The order of the steps matters: the refusal shows
 * only before `initAdapters` has run.
 */
import "vyx-common/brand/pandovira";
import { expect, test } from "vitest";
import { initAdapters } from "../../adapters";
import type { AppEnv } from "../environment";
import { availability, reportConnectivity, reportNetwork } from "../online-reporting";
import { startupTracker } from "../startup";
import { appCache } from "../startup-cache";
import { createPorts } from "./ports";

const kinds = { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console" };

test("the ports stand on the application's single instances", () => {
  expect(createPorts).toThrow("Adapter toggles not initialised. Call initAdapters() first.");
  initAdapters({ adapters: kinds, keys: {} } as AppEnv);
  const ports = createPorts();
  // The two rows join into 15 names. Keys come in the order in which they were added, so moving a
  // port in `createPorts` fails here too.
  expect(Object.keys(ports)).toEqual(
    [
      ["storage", "toggles", "clock", "analytics", "telemetry", "captcha", "passkeys", "lifecycle"],
      ["createEngine", "direction", "online", "availability", "deviceLanguages", "cache", "startup"],
    ].flat(),
  );
  expect([ports.cache, ports.startup, ports.availability]).toEqual([appCache, startupTracker, availability]);
  expect(() => ports.createEngine({})).toThrow("createEngine: the app's players make their own engine (");

  // A 503 marks search as down, but an answer did arrive, so the device still counts as online
  // until the connectivity report below.
  reportNetwork(true, { method: "GET", path: "/search", status: 503 });
  expect([availability.capability("search"), ports.online.isOffline()]).toEqual(["down", false]);
  reportConnectivity(false);
  expect(ports.online.isOffline()).toBe(true);
});
