import { useRoute } from "@react-navigation/native";
import { PlayerScreen } from "./player-screens";
import { useStartSec } from "./start/use-start-sec";
import { TvVodPlayer } from "./tv-film/tv-vod-player";

interface PlayerParams {
  titleId: string;
  startSec?: number;
  isDue?: boolean;
  live?: boolean;
}

/** The player's route on televisions. */
export function TvPlayer() {
  const { titleId, isDue, live } = useRoute().params as PlayerParams;
  const startSec = useStartSec();
  if (live) return <PlayerScreen />;
  return <TvVodPlayer key={titleId} titleId={titleId} startSec={startSec} isDue={isDue} />;
}
