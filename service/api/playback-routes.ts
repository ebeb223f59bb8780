import { isRecord } from "vyx-common/models/values";
import { adPlanFor } from "../ads/ad-plan";
import { contextFor } from "../content/reading";
import { type Answer, notFound, ok, refuse } from "../http/answer";
import type { Call, Routes } from "../http/router";
import { currentMatches } from "../matches/current-matches";
import { withBreaks } from "../media/inserted-breaks";
import { type Grant, liveDescriptor, playbackDescriptor } from "../playback/descriptors";
import { playableOf } from "../playback/playable";
import { createPlaybackSessions } from "../playback/playback-sessions";
import { resumePoints } from "../rows/resume-point";
import type { Service } from "../service";
import type { Caller } from "../state/sessions";
import { createAccess } from "./access";
import { configDocument } from "./status-routes";

/** A whole number of seconds, or nothing. */
function positionOf(value: unknown): number | undefined {
  const seconds = value === null || value === undefined || value === "" ? Number.NaN : Number(value);
  return seconds >= 0 ? Math.floor(seconds) : undefined;
}

export function playbackRoutes(service: Service): Routes {
  const { anyone } = createAccess(service);
  const sessions = createPlaybackSessions(service);

  const refusal = (caller: Caller): Answer | null =>
    caller.kind === "guest" && !configDocument(service).switches["watch.guest"]
      ? refuse(401, "AUTH_REQUIRED")
      : sessions.refusal(caller);

  const grantFor = (call: Call, sessionId: string): Grant => ({
    sessionId,
    heartbeatSec: service.conditions.current.heartbeatSec,
    ads: adPlanFor(call.query, service.conditions.current.ads),
  });

  return {
    "GET /v1/playback/live/:channelId": anyone((call, caller) => {
      const refused = refusal(caller);
      if (refused) return refused;
      const { channelId = "" } = call.params;
      const context = contextFor(service, call, caller);
      const descriptor = liveDescriptor(context, channelId, call.query.get("slotId"), grantFor(call, ""));
      if (!descriptor) return notFound();
      const watching = { itemId: channelId, titleId: channelId, name: descriptor.name };
      return ok({ ...descriptor, sessionId: sessions.open(caller, watching) });
    }),

    "POST /v1/playback/sessions/:id/heartbeat": ({ params, body }) =>
      sessions.beat(params.id ?? "", positionOf(isRecord(body) ? body.positionSec : undefined)),

    "DELETE /v1/playback/sessions/:id": ({ params, query }) =>
      sessions.stop(params.id ?? "", positionOf(query.get("positionSec"))),

    "POST /v1/playback/:titleId": anyone((call, caller) => {
      const refused = refusal(caller);
      if (refused) return refused;
      const context = contextFor(service, call, caller);
      const profile = caller.kind === "signed-in" ? caller.profile : null;
      const points = profile ? resumePoints(context, profile) : [];
      const pointOf = (titleId: string) => points.find((point) => point.titleId === titleId);
      const matches = currentMatches(service, context.viewer.lang);
      const playable = playableOf(
        context,
        matches,
        call.params.titleId ?? "",
        (titleId) => pointOf(titleId)?.itemId,
      );
      if (!playable) return notFound();
      const { itemId, titleId, name, durationSec, stream } = playable;
      const position = profile?.progress[itemId];
      const resumeSec = position && !position.finished ? position.positionSec : 0;
      const sessionId = sessions.open(caller, {
        itemId,
        titleId,
        name,
        durationSec,
        creditsStartSec: stream.credits,
      });
      const descriptor = playbackDescriptor(context, playable, resumeSec, grantFor(call, sessionId));
      return ok({ ...descriptor, streamUrl: withBreaks(descriptor.streamUrl, descriptor.ads) });
    }),
  };
}
