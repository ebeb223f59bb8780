import type { AdPlan } from "vyx-common/models/playback";
import type { JsonRecord } from "vyx-common/models/values";
import { merged } from "../state/merge";

const CSAI_SETTINGS = { prerollEnabled: true, maxMidrollAds: 2 };

/** The ads of one playback, by its start request and by the conditions that are set. */
export function adPlanFor(query: URLSearchParams, wanted: JsonRecord): AdPlan {
  const plan: AdPlan = { mode: "none", breaks: [], personalised: query.get("adConsent") === "granted" };
  if (query.get("ads") !== "on") return plan;
  return merged({ ...plan, csai: CSAI_SETTINGS }, wanted);
}
