import type { AdConsent, EngineKind, LocalAds } from "vyx-common/models/playback";
import {
  adsInEffect,
  type ClientPlatform,
  type FeatureValues,
  nativePlayerInEffect,
} from "vyx-common/models/remote-config";
import type { PlaybackParams } from "vyx-common/models/service";
import { apiReachableByDesign, remoteValues } from "../../app/config/remote-config";
import { consentStore } from "../../app/consent/consent";
import { readViewer } from "../../app/content/reads";
import { nativePlayerModule } from "../../platform/native-player/native-player";
import { appPlatform } from "../engine-adapters/client-platform";

export interface PlaybackAdsInput {
  values: FeatureValues;
  platform: ClientPlatform | null;
  engine: EngineKind;
  adConsent: AdConsent;
}

export const engineKindFor = (
  values: FeatureValues,
  platform: ClientPlatform | null,
  hasNativeModule: boolean,
): EngineKind =>
  platform && hasNativeModule && nativePlayerInEffect(values, platform) ? "native" : "standard";

export function playbackAdsQuery({ values, platform, engine, adConsent }: PlaybackAdsInput): PlaybackParams {
  if (!platform) return {};
  return { platform, ads: adsInEffect(values, platform, engine) ? "on" : "off", adConsent };
}

function adsInput() {
  const values = remoteValues() ?? {};
  const platform = appPlatform();
  const engine = engineKindFor(values, platform, nativePlayerModule() !== undefined);
  return { values, platform, engine, adConsent: consentStore().adConsent() };
}

/** Ad parameters of a start request. A start must not fail because of them. */
export function appPlaybackAds(): PlaybackParams {
  try {
    return playbackAdsQuery(adsInput());
  } catch {
    return {};
  }
}

/** Ad settings for a start without the service. */
export function appLocalAds(): LocalAds | undefined {
  try {
    const noApi = apiReachableByDesign() === false;
    return { ...adsInput(), audience: readViewer().audience, ...(noApi && { noApi }) };
  } catch {
    return undefined;
  }
}
