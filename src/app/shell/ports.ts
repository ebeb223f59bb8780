/*
 * Gathers into one object what the shared code needs from the platform and the application. Some
 * ports are made or fetched from the adapters at the call, so `initAdapters` has to run first;
 * others, such as the cache and the start-up tracker, are the instances that the rest of the
 * application uses too.
 */
import type { Ports } from "vyx-common/react";
import { analytics, captcha, passkeys, telemetry, toggles } from "../../adapters";
import { createLifecycle } from "../../platform/lifecycle";
import { createStorage } from "../../platform/storage/storage";
import { createTimers } from "../../platform/timers";
import { direction } from "../../platform/window/layout-direction";
import { deviceLanguages } from "../locale";
import { availability, online } from "../online-reporting";
import { startupTracker } from "../startup";
import { appCache } from "../startup-cache";

type AppPorts = Pick<
  Ports,
  "storage" | "toggles" | "clock" | "analytics" | "telemetry" | "captcha" | "passkeys" | "lifecycle"
>;

/** The ports that come from adapters, which must have been initialised. */
export const createAppPorts = (): AppPorts => ({
  storage: createStorage(),
  toggles: toggles(),
  clock: createTimers(),
  analytics: analytics(),
  telemetry: telemetry(),
  captcha: captcha(),
  passkeys: passkeys(),
  lifecycle: createLifecycle(),
});

export const createPorts = (): Ports => ({
  ...createAppPorts(),
  // Keeps the object in the full shape of `Ports`: making the ports succeeds, and only a call to
  // this one fails.
  createEngine() {
    throw new Error("createEngine: the app's players make their own engine (createStandardAdapter)");
  },
  direction,
  online,
  availability,
  deviceLanguages,
  cache: appCache,
  startup: startupTracker,
});
