import { useRoute } from "@react-navigation/native";
import { FullPlayer } from "./phone-and-live/full-player";
import { useStartSec } from "./start/use-start-sec";

interface PlayerParams {
  /** A channel's where `live` is set. */
  titleId: string;
  startSec?: number;
  isDue?: boolean;
  chain?: number;
  live?: boolean;
}

interface LivePlayerParams {
  channelId: string;
  slotId?: string;
  startOver?: boolean | "true";
}

/** The player's route on phones, and that of channels on televisions. */
export function PlayerScreen() {
  const { titleId, isDue, chain, live } = useRoute().params as PlayerParams;
  const startSec = useStartSec();
  return live ? (
    <FullPlayer key={titleId} mode={{ kind: "live", channelId: titleId }} />
  ) : (
    <FullPlayer key={titleId} mode={{ kind: "vod", titleId, startSec, isDue, chain }} />
  );
}

export function LivePlayerScreen() {
  const { channelId, slotId, startOver } = useRoute().params as LivePlayerParams;
  const isStartOver = startOver === true || startOver === "true";
  return (
    <FullPlayer
      key={`${channelId} ${slotId}`}
      mode={{ kind: "live", channelId, slotId, startOver: isStartOver }}
    />
  );
}
