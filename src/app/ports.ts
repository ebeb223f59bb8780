/*
 * Assembles the ports that the shared models are given, from adapters, platform code and the app's
 * own modules.
 */
import type { Ports } from "vyx-common/models/ports";
import { analytics, captcha, passkeys, telemetry, toggles } from "../adapters";
import { direction } from "../platform/layout-direction";
import { createLifecycle } from "../platform/lifecycle";
import { createStorage } from "../platform/storage";
import { createTimers } from "../platform/timers";
import { deviceLanguages } from "./locale";
import { availability, online } from "./online-reporting";
import { startupTracker } from "./startup";
import { appCache } from "./startup-cache";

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

/**
 * Calls createAppPorts, so the adapters must be initialised first. Storage, clock and lifecycle
 * are made anew on each call, while `online` and `availability` are the shared instances that the
 * hooks read too.
 */
export const createPorts = (): Ports => ({
  ...createAppPorts(),
  // Ports requires this member; a model that calls it gets an error at once instead of an engine.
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
