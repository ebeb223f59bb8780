import type { Guide, GuideChannel, Programme } from "vyx-common/models/live";

/** The guide with a programme's reminder set or removed. Channels without the programme stay the same. */
export function markedGuide(guide: Guide, programmeId: string, reminder: boolean): Guide {
  const isMeant = ({ id }: Programme) => id === programmeId;
  const marked = (channel: GuideChannel): GuideChannel =>
    channel.programmes.some(isMeant)
      ? {
          ...channel,
          programmes: channel.programmes.map((each) => (isMeant(each) ? { ...each, reminder } : each)),
        }
      : channel;
  return { ...guide, channels: guide.channels.map(marked) };
}
