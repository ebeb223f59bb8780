import { useMemo } from "react";
import { brand } from "vyx-common/brand/pandovira";
import type { EngineKind } from "vyx-common/models/playback";
import { signInDevice } from "../../api/client";
import { remoteValues } from "../../app/config/remote-config";
import { consentStore } from "../../app/consent/consent";
import { appEnv } from "../../app/environment";
import { appPlatform } from "../engine-adapters/client-platform";
import { adFetch } from "./ad-fetch";
import { type AdRules, adRulesAt, appAdMacros } from "./ad-rules";

function playbackAdRules(engine: EngineKind): AdRules {
  const application = { bundle: brand.androidPackage, name: brand.name.en };
  return adRulesAt({
    values: remoteValues() ?? {},
    platform: appPlatform(),
    environment: appEnv().name,
    engine,
    fetch: adFetch,
    macros: appAdMacros(application, signInDevice()?.deviceId),
    agrees: () => consentStore().adConsent() === "granted",
  });
}

/** The rules of one player screen. Configuration changes apply to the next one. */
export const usePlaybackAdRules = (engineKind: EngineKind): AdRules =>
  useMemo(() => playbackAdRules(engineKind), [engineKind]);
