import type { ReleaseEpisode, ReleaseTitle } from "../../content";
import {
  adsInEffect,
  type ClientPlatform,
  type FeatureValues,
  NATIVE_PLAYER_PLATFORMS,
} from "../../remote-config";
import { type AdPlan, NO_ADS } from "../playback-descriptor";
import type { EngineKind } from "../player-engine";

/** Replace the service's settings; a device by itself has no reason for a cap. */
export const LOCAL_CSAI_SETTINGS = Object.freeze({
  prerollEnabled: true,
  maxMidrollAds: Number.MAX_SAFE_INTEGER,
});

export type AdConsent = "granted" | "not-granted";

export type ReleaseItem =
  { kind: "title"; title: ReleaseTitle } | { kind: "episode"; episode: ReleaseEpisode; series: ReleaseTitle };

export interface LocalAdsInput {
  platform: ClientPlatform;
  values: FeatureValues;
  engine: EngineKind;
  item: ReleaseItem | undefined;
  viewer: { signedIn: boolean; adConsent: AdConsent; audience: string };
}

function allowsAds(item: ReleaseItem): boolean {
  const title = item.kind === "title" ? item.title : item.series;
  if (title.kids || title.ads === false) return false;
  return item.kind === "title" || item.episode.ads !== false;
}

/** The ads of a playback that the service has no say in. */
export function decideAdsLocally({ platform, values, engine, item, viewer }: LocalAdsInput): AdPlan {
  const mayShow = NATIVE_PLAYER_PLATFORMS.includes(platform) && adsInEffect(values, platform, engine);
  const isAudience = !viewer.signedIn && !viewer.audience.startsWith("kids-");
  if (!mayShow || !isAudience || !item || !allowsAds(item)) return NO_ADS;
  return {
    mode: "csai",
    breaks: [],
    csai: LOCAL_CSAI_SETTINGS,
    personalised: viewer.adConsent === "granted",
  };
}
