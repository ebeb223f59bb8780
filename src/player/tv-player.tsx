import { useRoute } from "@react-navigation/native";
import { PlayerScreen } from "./player-screens";
import { TvVodPlayer } from "./tv/tv-vod-player";

interface PlayerParams {
  titleId: string;
  startSec?: number;
  live?: boolean;
}

/** The player's route on televisions. */
export function TvPlayer() {
  const { titleId, startSec, live } = useRoute().params as PlayerParams;
  if (live) return <PlayerScreen />;
  return <TvVodPlayer key={titleId} titleId={titleId} startSec={startSec} />;
}
