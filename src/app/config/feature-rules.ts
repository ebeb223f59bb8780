import * as rules from "vyx-common/models/remote-config";
import { buildConfig } from "../../platform/build-config";

export {
  adsInEffect,
  consentPromptInEffect,
  csaiTimeoutMs,
  homeScreenInEffect,
  nativePlayerInEffect,
  skipInEffect,
} from "vyx-common/models/remote-config";

/** The client-side ad tags, with the sample tags that this build names. */
export const csaiTagUrls = (values: rules.FeatureValues, environment: string): rules.CsaiTagUrls =>
  rules.csaiTagUrls(values, environment, buildConfig().sampleAdTags as rules.SampleAdTags | undefined);
