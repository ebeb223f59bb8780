import { expect, it } from "vitest";
import { AD_TAG_ALLOWED_HOSTS, ADS_CSAI_VAST_URL } from "./catalogue";
import { CSAI_SAMPLE_TAGS, CSAI_SPRINGSERVE_TAG, csaiTagUrls } from "./csai-tags";
import { resolveValueFrom } from "./resolution";

const samples = { preroll: "http://localhost/preroll", fallback: "http://localhost/fallback" };

it.each([
  ["a VMAP tag wins", { ads_csai_vmap_url: " v ", ads_csai_vast_url: "w" }, "test", { vmapUrl: "v" }],
  [
    "a test environment has samples",
    {},
    "test",
    { vastPrerollUrl: samples.preroll, vastFallbackUrl: samples.fallback },
  ],
  [
    "its own tag goes first",
    { ads_csai_vast_url: "w" },
    "dev",
    { vastPrerollUrl: "w", vastFallbackUrl: samples.fallback },
  ],
  [
    "a tag needs no copy of itself",
    { ads_csai_vast_url: samples.fallback },
    "dev",
    { vastPrerollUrl: samples.fallback },
  ],
  ["elsewhere only the configured tag counts", { ads_csai_vast_url: "w" }, "prod", { vastPrerollUrl: "w" }],
  ["without one there is nothing to ask", {}, "prod", {}],
])("%s", (_, values, environment, expected) => {
  expect(csaiTagUrls(values, environment, samples)).toEqual(expected);
});

it("has sample tags that the remote service could name as well", () => {
  for (const tag of [CSAI_SPRINGSERVE_TAG, CSAI_SAMPLE_TAGS.vast, CSAI_SAMPLE_TAGS.vmap]) {
    const context = { environment: "prod", allowedHosts: AD_TAG_ALLOWED_HOSTS };
    expect(resolveValueFrom(ADS_CSAI_VAST_URL, { remote: tag }, context)).toEqual({
      value: tag,
      source: "remote",
    });
  }
});
