import type { AdFetch, AdMacros, AdState, CsaiConfig } from "vyx-common/models/ads";
import type { EngineKind } from "vyx-common/models/playback";
import type { ClientPlatform, FeatureValues } from "vyx-common/models/remote-config";
import { adsInEffect, csaiTagUrls, csaiTimeoutMs, skipInEffect } from "../../app/config/feature-rules";

/** What a player may do with ads. */
export interface AdRules {
  ads: boolean;
  skip: boolean;
  /** How to request ads from the device, where that is allowed. */
  csai(personalised: boolean): CsaiConfig | undefined;
}

export interface AdRulesInput {
  values: FeatureValues;
  platform: ClientPlatform | null;
  environment: string;
  engine: EngineKind;
  fetch: AdFetch;
  macros?(personalised: boolean): Promise<AdMacros>;
  agrees?(): boolean;
}

export function adRulesAt({
  values,
  platform,
  environment,
  engine,
  fetch,
  macros,
  agrees,
}: AdRulesInput): AdRules {
  if (!platform) return { ads: false, skip: false, csai: () => undefined };
  const ads = adsInEffect(values, platform, engine);
  const skipEnabled = skipInEffect(values, platform);
  /** Expo's `fetch` reads files of the device for some addresses that begin with http. */
  const mayLoad = (url: string) => environment === "local" || /^https:/i.test(url);
  const config: CsaiConfig = {
    fetch: async (url, init) => {
      if (!mayLoad(url)) throw new Error("Ads and their reports need https.");
      return fetch(url, init);
    },
    media: { allows: mayLoad },
    platform,
    tags: csaiTagUrls(values, environment),
    timeoutMs: csaiTimeoutMs(values, platform),
    skipEnabled,
    agrees,
  };
  const csai = (personalised: boolean): CsaiConfig => ({
    ...config,
    ...(macros && { macros: () => macros(personalised) }),
  });
  return {
    ads,
    skip: ads && skipEnabled,
    csai: (personalised) => (ads ? csai(personalised) : undefined),
  };
}

/** Sent to ad servers. The device's permanent ID would identify its viewer. */
export const appAdMacros =
  ({ bundle, name }: { bundle: string; name: string }, deviceId?: () => Promise<string>) =>
  async (personalised: boolean): Promise<AdMacros> => ({
    appBundle: bundle,
    appName: name,
    deviceId: personalised ? await deviceId?.().catch(() => undefined) : undefined,
  });

/** Whether an ad that is part of the stream may be skipped. */
export const ssaiSkip = (state: AdState | null, rules: Pick<AdRules, "skip">): boolean =>
  rules.skip && state?.kind === "ad" && state.skippable;
