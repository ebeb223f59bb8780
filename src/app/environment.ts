import type { EnvironmentName } from "vyx-common/models/remote-config";
import { buildConfig } from "../platform/build-config";

/** The back end that this build talks to, and what stands behind its ports. */
export interface AppEnv {
  name: EnvironmentName;
  bffBaseUrl: string;
  contentBaseUrl?: string;
  /** Hosts that remotely configured addresses may point to. */
  allowedHosts: { api?: readonly string[]; content?: readonly string[]; ads?: readonly string[] };
  devCodesUrl?: string;
  adapters: { toggles: string; captcha: string; telemetry: string; analytics: string };
  keys: {
    turnstileSiteKey?: string;
    newRelicAppToken?: string;
    newRelicLicenseKey?: string;
    posthogApiKey?: string;
  };
  player?: { chromeHideMs?: number; nextCountdownSec?: number };
}

export function appEnv(): AppEnv {
  const env = buildConfig().env as AppEnv | undefined;
  if (!env?.bffBaseUrl) throw new Error("No extra.env in the app config (app.config)");
  return env;
}

export function firebaseConfigured(platform: string): boolean {
  const firebase = buildConfig().firebase as Readonly<Record<string, unknown>> | undefined;
  return firebase?.[platform] === true;
}
