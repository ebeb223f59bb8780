import { useRoute } from "@react-navigation/native";
import { TvVodPlayer } from "./tv-vod-player";

interface PlayerParams {
  titleId: string;
  startSec?: number;
  live?: boolean;
}

/** The player's route on televisions. */
export function TvPlayer() {
  const { titleId, startSec } = useRoute().params as PlayerParams;
  return <TvVodPlayer key={titleId} titleId={titleId} startSec={startSec} />;
}
