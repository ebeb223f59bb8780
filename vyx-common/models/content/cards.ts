import { artworkFor, CHANNEL_ART_SLOTS } from "./artwork-images";
import { localised, present, type ReadContext } from "./read-context";
import type { GuideSlot, ReleaseChannel, ReleaseTitle } from "./release";
import type { ChannelItem, OnNow, TitleItem } from "./screen-records";
import { slotsOf } from "./timed-slots";
import { channelOpen, titleVisible } from "./visibility";

export function titleCard(context: ReadContext, id: string, title: ReleaseTitle): TitleItem {
  return {
    kind: "title",
    id,
    titleKind: title.kind,
    name: localised(context, title.name),
    ...present({
      tagline: title.tag && localised(context, title.tag),
      synopsis: title.syn && localised(context, title.syn),
      year: title.year,
    }),
    rating: title.rating,
    maturityRank: title.mat,
    kidsSafe: title.kids,
    ...present({ runtimeMin: title.min }),
    genres: title.genres,
    artwork: artworkFor(context, title.art),
  };
}

/** The programme on a channel now; nothing for a channel that the viewer may not see at this moment. */
export function channelFor(
  context: ReadContext,
  id: string,
  channel: ReleaseChannel,
): { slot?: GuideSlot } | undefined {
  if (!channelOpen(context, channel)) return undefined;
  const { now } = context;
  const slot = slotsOf(context, id).find(({ start, end }) => start <= now && now < end)?.slot;
  if (!slot) return {};
  return slot.title === undefined || titleVisible(context, slot.title) ? { slot } : undefined;
}

const onNow = (context: ReadContext, slot: GuideSlot): OnNow => ({
  id: slot.id,
  name: localised(context, slot.name),
  start: slot.start,
  end: slot.end,
  live: slot.live,
  ...present({ titleId: slot.title }),
});

/** Fields of a channel that every response includes. */
export const channelFace = (context: ReadContext, id: string, channel: ReleaseChannel) => ({
  id,
  name: localised(context, channel.name),
  number: channel.num,
  kidsSafe: channel.kids,
  artwork: artworkFor(context, channel.art, CHANNEL_ART_SLOTS),
});

export const channelCard = (
  context: ReadContext,
  id: string,
  channel: ReleaseChannel,
  slot?: GuideSlot,
): ChannelItem => ({
  kind: "channel",
  ...channelFace(context, id, channel),
  live: slot?.live ?? false,
  ...(slot && { onNow: onNow(context, slot) }),
});
