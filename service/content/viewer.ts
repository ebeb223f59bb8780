import type { IncomingHttpHeaders } from "node:http";
import type { ScreenPlatform } from "vyx-common/i18n";
import type { Audience, ContentLanguage, Viewer } from "vyx-common/models/content";
import type { Call } from "../http/router";
import type { Caller } from "../state/sessions";

const PLATFORMS: Record<string, ScreenPlatform> = { android_tv: "androidtv", android: "android" };

function audienceOf(caller: Caller): Audience {
  if (caller.kind !== "signed-in" || !caller.profile) return "signed-out";
  const { kids } = caller.profile;
  return kids ? `kids-${kids.ageBand}` : "adult";
}

export const languageOf = (headers: IncomingHttpHeaders): ContentLanguage =>
  headers["accept-language"]?.startsWith("ar") ? "ar" : "en";

/** The profile decides what may be seen, whatever the request names. */
export function viewerOf({ headers }: Call, caller: Caller): Viewer {
  const kids = caller.kind === "signed-in" ? caller.profile?.kids : null;
  const platform = PLATFORMS[String(headers["x-client-platform"])] ?? "web";
  return {
    audience: audienceOf(caller),
    deviceClass: platform === "androidtv" ? "tv" : "other",
    platform,
    lang: languageOf(headers),
    ...(kids ? { maxMaturityRank: kids.maxMaturityRank, blocked: kids.blockedTitleIds } : {}),
  };
}
