import { chromeHeight, playerGeometry } from "../../tv/player-geometry";
import { useTheme } from "../../ui/theme/theme";
import { usePlayerState } from "../use-player-state";
import { useTrackLines } from "./track-rows";
import type { TvPlayerController } from "./tv-player-controller";

/** How high the controls reach, null while they are hidden. */
export function useChromeHeight(player: TvPlayerController): number | null {
  const geometry = playerGeometry(useTheme());
  const isVisible = usePlayerState(player, (each) => each.isOverlayVisible());
  const lines = useTrackLines(usePlayerState(player, (each) => each.menu()));
  return isVisible ? chromeHeight(geometry, lines) : null;
}
