import { formatTime, type Locale, type Translate } from "../../i18n";
import type { ArtworkImage } from "../../models/content";
import { channelPrefixes } from "../../models/live/channel-prefixes";
import { channelShortName } from "../../models/live/channel-short-name";
import type { OnNowChannel } from "../../models/live/guide-records";
import { featuredChannel } from "../../models/live/on-now-channels";
import { minutesLeft, progressPercent } from "../../models/live/programme-state";
import type { NavTarget } from "../../models/navigation";

export interface LiveChannelCard {
  id: string;
  name: string;
  shortName: string;
  number: number;
  live: boolean;
  featured: boolean;
  logo?: Required<ArtworkImage>;
  target: NavTarget;
  onNow?: {
    title: string;
    times: string;
    until: string;
    progress: number;
    minutesLeft: string;
    live: boolean;
  };
  next?: { title: string; time: string; label: string };
}

export function channelCards(
  channels: readonly OnNowChannel[],
  nowMs: number,
  locale: Locale,
  t: Translate,
): LiveChannelCard[] {
  const time = (iso: string) => formatTime(iso, locale);
  const featured = featuredChannel(channels);
  return channels.map((channel) => {
    const { id, name, number, live, artwork, onNow, next } = channel;
    const logo = artwork.logo?.url ? { url: artwork.logo.url, alt: artwork.logo.alt ?? "" } : undefined;
    return {
      id,
      name,
      shortName: channelShortName(name, channelPrefixes()),
      number,
      live,
      featured: channel === featured,
      ...(logo && { logo }),
      target: { name: "LivePlayer", params: { channelId: id } },
      ...(onNow && {
        onNow: {
          title: onNow.name,
          times: `${time(onNow.start)}–${time(onNow.end)}`,
          until: t("live.until", { time: time(onNow.end) }),
          progress: Math.round(progressPercent(onNow, nowMs)),
          minutesLeft: t("live.minLeft", { min: minutesLeft(onNow, nowMs) }),
          live: onNow.live,
        },
      }),
      ...(next && {
        next: {
          title: next.name,
          time: time(next.start),
          label: t("live.next", { time: time(next.start), title: next.name }),
        },
      }),
    };
  });
}
