import type { CsaiTagUrls } from "../remote-config/csai-tags";
import type { AdDeadline } from "./ad-deadline";
import type { AdLoader } from "./ad-loader";
import type { AdMacros } from "./ad-macros";
import type { AdReport } from "./ad-state";
import { vastBreaks } from "./csai-breaks";
import type { CsaiConfig } from "./csai-config";
import type { VmapBreak } from "./vmap";

/** Device facts for ad servers. Undefined after the deadline, so that content doesn't wait for them. */
export async function macrosUntil(
  deadline: AdDeadline,
  { macros }: Pick<CsaiConfig, "macros">,
): Promise<AdMacros | undefined> {
  if (!macros) return undefined;
  const tooLate = new Promise<undefined>((resolve) => {
    deadline.onTimeout(() => resolve(undefined));
    deadline.onCancel(() => resolve(undefined));
  });
  const known = await Promise.race([macros().catch(() => undefined), tooLate]);
  deadline.cancel();
  return known;
}

interface CsaiSchedule {
  breaks: readonly VmapBreak[];
  /** Why there are none, where that is to be reported. */
  problem?: Extract<AdReport["name"], "ad_error" | "ad_timeout">;
}

/** The breaks of the ad server's schedule or, where there is a tag only, at the usual places. */
export async function readCsaiSchedule(
  { vmapUrl, vastPrerollUrl, vastFallbackUrl }: CsaiTagUrls,
  { loader, deadline, durationSec }: { loader: AdLoader; deadline: AdDeadline; durationSec?: number },
): Promise<CsaiSchedule> {
  if (!vmapUrl) {
    return { breaks: vastPrerollUrl ? vastBreaks(vastPrerollUrl, durationSec, vastFallbackUrl) : [] };
  }
  const result = await loader.loadSchedule(vmapUrl, deadline);
  if (result.status === "breaks") return { breaks: result.breaks };
  if (result.status === "failed") return { breaks: [], problem: "ad_error" };
  return { breaks: [], ...(result.status === "timedOut" && { problem: "ad_timeout" }) };
}
