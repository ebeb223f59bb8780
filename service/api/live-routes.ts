import {
  type GuideSlot,
  type GuideSpan,
  guideView,
  type LiveNow,
  liveView,
  type Programme,
  type ReadContext,
} from "vyx-common/models/content";
import { contentNow } from "../content/content-time";
import { contextFor, createReading } from "../content/reading";
import { noContent, notFound, ok, refuse } from "../http/answer";
import type { Routes } from "../http/router";
import { currentMatches } from "../matches/current-matches";
import type { Fixture } from "../matches/fixtures";
import type { Service } from "../service";
import { merged } from "../state/merge";
import type { Profile } from "../state/records";
import { createAccess } from "./access";

const MAX_GUIDE_DAYS = 14;

interface Broadcast {
  channelId: string;
  slot: GuideSlot;
}

function broadcastOf({ release }: ReadContext, programmeId: string): Broadcast | null {
  for (const [channelId, slots] of Object.entries(release.guide.channels)) {
    const slot = slots.find(({ id }) => id === programmeId);
    if (slot) return { channelId, slot };
  }
  return null;
}

const reminderView = ({ release, viewer }: ReadContext, { channelId, slot }: Broadcast) => ({
  id: slot.id,
  name: slot.name[viewer.lang],
  start: slot.start,
  channel: { name: release.channels[channelId]?.name[viewer.lang] ?? "" },
});

function withMatches(live: LiveNow, matches: readonly Fixture[]): LiveNow {
  const playing = matches.filter(({ status }) => status === "live");
  const carried = (channelId: string, onNow: Programme | undefined) => {
    const match = playing.find((candidate) => candidate.channelId === channelId);
    return onNow && match ? { live: true, onNow: { ...onNow, live: true, titleId: match.titleId } } : {};
  };
  return {
    ...live,
    // Whoever follows a match is told of its end too.
    matches: matches
      .filter(({ status }) => status !== "scheduled")
      .map(({ matchId, status, clock, score }) => ({
        matchId,
        status,
        ...(clock && { minute: Number.parseInt(clock, 10) }),
        score,
      })),
    channels: live.channels.map((channel) => ({ ...channel, ...carried(channel.id, channel.onNow) })),
  };
}

function withReminders({ needsApi, ...guide }: GuideSpan, profile: Profile | null): GuideSpan {
  const isReminded = ({ id }: Programme) => profile?.reminders.includes(id);
  return {
    ...guide,
    channels: guide.channels.map((channel) => ({
      ...channel,
      programmes: channel.programmes.map((programme) =>
        isReminded(programme) ? { ...programme, reminder: true } : programme,
      ),
    })),
  };
}

export function liveRoutes(service: Service): Routes {
  const reading = createReading(service);
  const { withProfile } = createAccess(service);
  return {
    "GET /v1/live": reading((context) =>
      merged(
        withMatches(liveView(context), currentMatches(service, context.viewer.lang)),
        service.conditions.current.live,
      ),
    ),

    "GET /v1/guide": reading((context, { query }, profile) => {
      const from = query.get("from") ?? "";
      const days = Math.min(Number(query.get("days")), MAX_GUIDE_DAYS);
      const asked = { ...(Date.parse(from) && { from }), ...(days > 0 && { days }) };
      return withReminders(guideView(context, asked), profile);
    }),

    "GET /v1/me/reminders": withProfile((call, caller) => {
      const context = contextFor(service, call, caller);
      const items = caller.profile.reminders
        .flatMap((id) => broadcastOf(context, id) ?? [])
        .filter(({ slot }) => Date.parse(slot.start) > context.now)
        .map((broadcast) => reminderView(context, broadcast))
        .sort((one, other) => Date.parse(one.start) - Date.parse(other.start));
      return ok({ items });
    }),

    "PUT /v1/me/reminders/:id": withProfile((call, caller) => {
      const context = contextFor(service, call, caller);
      const broadcast = broadcastOf(context, call.params.id ?? "");
      if (!broadcast) return notFound();
      if (Date.parse(broadcast.slot.start) <= contentNow(service)) return refuse(409, "REMINDER_STARTED");
      const { profile } = caller;
      profile.reminders = [...new Set([...profile.reminders, broadcast.slot.id])];
      return ok(reminderView(context, broadcast));
    }),

    "DELETE /v1/me/reminders/:id": withProfile(({ params }, { profile }) => {
      profile.reminders = profile.reminders.filter((id) => id !== params.id);
      return noContent();
    }),
  };
}
