import type { AvailabilityModel } from "../models/availability";
import type { AppCache } from "../models/cache";
import type { EngineCallbacks, PlayerEngine } from "../models/playback";
import type {
  AnalyticsPort,
  CaptchaPort,
  DirectionPort,
  LifecyclePort,
  OnlineStore,
  PasskeysPort,
  StoragePort,
  TelemetryPort,
  Timers,
  TogglesPort,
} from "../models/ports";
import type { StartupTracker } from "../models/startup";

/** The platform as the library sees it: built once at start and handed to the ports provider. */
export interface Ports {
  storage: StoragePort;
  toggles: TogglesPort;
  clock: Timers;
  analytics: AnalyticsPort;
  telemetry: TelemetryPort;
  captcha: CaptchaPort;
  passkeys: PasskeysPort;
  lifecycle: LifecyclePort;
  createEngine(callbacks: EngineCallbacks): PlayerEngine;
  direction: DirectionPort;
  online: OnlineStore;
  availability: AvailabilityModel;
  deviceLanguages(): readonly string[];
  cache: AppCache;
  startup: StartupTracker;
}

type FilledPort = "availability" | "deviceLanguages" | "cache" | "startup";

/** The ports of a host that leaves some to the ports provider. */
export type HostPorts = Omit<Ports, FilledPort> & Partial<Pick<Ports, FilledPort>>;
