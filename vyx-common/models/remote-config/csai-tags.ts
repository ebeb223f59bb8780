import { ADS_CSAI_VAST_URL, ADS_CSAI_VMAP_URL } from "./catalogue";
import { asText } from "./coercion";
import type { FeatureValues } from "./feature-rules";

export const CSAI_SAMPLE_TAG_ENVIRONMENTS: readonly string[] = ["local", "poc", "dev", "test"];

const SAMPLES = "https://pubads.g.doubleclick.net/gampad/ads?iu=/21775744923/external/";

export const CSAI_SAMPLE_TAGS = {
  /** Breaks before, within and after the content. */
  vmap: `${SAMPLES}vmap_ad_samples&sz=640x480&cust_params=sample_ar%3Dpremidpost&ciu_szs=300x250&gdfp_req=1&ad_rule=1&output=vmap&unviewed_position_start=1&env=vp&cmsid=496&vid=short_onecue&correlator=`,
  /** One skippable ad before the content. */
  vast: `${SAMPLES}single_preroll_skippable&sz=640x480&ciu_szs=300x250%2C728x90&gdfp_req=1&output=vast&unviewed_position_start=1&env=vp&correlator=`,
} as const;

/** The ad client fills in the macros when it requests the tag. */
export const CSAI_SPRINGSERVE_TAG = `https://vid.springserve.com/vast/0?${[
  "w=1920",
  "h=1080",
  "cb={{CACHEBUSTER}}",
  "ip={{IP}}",
  "ua={{USER_AGENT}}",
  "pod_max_dur={{POD_MAX_DUR}}",
  "pod_ad_slots={{POD_AD_SLOTS}}",
  "app_bundle={{APP_BUNDLE}}",
  "app_name={{APP_NAME}}",
  "app_store_url={{APP_STORE_URL}}",
  "did={{DEVICE_ID}}",
  "us_privacy={{US_PRIVACY}}",
].join("&")}`;

/** Requested by test environments when no tag is configured. */
export interface SampleAdTags {
  readonly preroll: string;
  readonly fallback: string;
}

const SAMPLE_AD_TAGS: SampleAdTags = { preroll: CSAI_SPRINGSERVE_TAG, fallback: CSAI_SAMPLE_TAGS.vast };

/** Empty where no client-side ads can be requested. */
export interface CsaiTagUrls {
  readonly vmapUrl?: string;
  readonly vastPrerollUrl?: string;
  readonly vastFallbackUrl?: string;
}

export function csaiTagUrls(
  values: FeatureValues,
  environment: string,
  samples: SampleAdTags = SAMPLE_AD_TAGS,
): CsaiTagUrls {
  const vmapUrl = asText(values[ADS_CSAI_VMAP_URL.key]);
  if (vmapUrl) return { vmapUrl };

  const sampled = CSAI_SAMPLE_TAG_ENVIRONMENTS.includes(environment);
  const vastPrerollUrl = asText(values[ADS_CSAI_VAST_URL.key]) ?? (sampled ? samples.preroll : undefined);
  if (!vastPrerollUrl) return {};
  return sampled && vastPrerollUrl !== samples.fallback
    ? { vastPrerollUrl, vastFallbackUrl: samples.fallback }
    : { vastPrerollUrl };
}
