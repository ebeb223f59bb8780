import type { AdPlan } from "vyx-common/models/playback";

/** The ads of one playback, by what its start asks for. */
export const adPlanFor = (_query: URLSearchParams): AdPlan => ({
  mode: "none",
  breaks: [],
  personalised: false,
});
