import { useEffect, useRef } from "react";
import type { View } from "react-native";
import type { AdState } from "vyx-common/models/ads";
import { requestFocusUntil } from "../../tv/focus-request";
import { playerGeometry } from "../../tv/player-geometry";
import { useTheme } from "../../ui/theme/theme";
import { AdOverlay } from "../ads/ad-overlay";
import { tvAdPlace } from "../chrome/chrome-places";
import { csaiBreakOn } from "../chrome/chrome-rules";
import { usePlayerState } from "../use-player-state";
import type { TvPlayerController } from "./tv-player-controller";
import { useChromeHeight } from "./use-chrome-height";

function adOf({ playback }: TvPlayerController): AdState | null {
  const { serverAd, client } = playback.state();
  return serverAd ?? client.ad;
}

/** The ad that is on, whether it is part of the stream or the device plays it. */
export function PlayerAd({ player }: { player: TvPlayerController }) {
  const ad = usePlayerState(player, adOf);
  return ad && <AdStrip player={player} ad={ad} />;
}

function AdStrip({ player, ad }: { player: TvPlayerController; ad: AdState }) {
  const { safe } = playerGeometry(useTheme());
  const chromeHeight = useChromeHeight(player);
  const canSkip = usePlayerState(player, (each) => each.canSkipAd());
  const isPaused = usePlayerState(
    player,
    ({ playback }) => csaiBreakOn(playback.state().client) && playback.isPaused(),
  );
  const skip = useRef<View>(null);
  const hasFocus = useRef(false);

  const wantsFocus = canSkip && chromeHeight === null;
  useEffect(() => {
    hasFocus.current = false;
    return wantsFocus ? requestFocusUntil(skip, () => hasFocus.current) : undefined;
  }, [wantsFocus]);

  return (
    <AdOverlay
      tv
      state={ad}
      place={tvAdPlace(safe, chromeHeight)}
      canSkip={canSkip}
      onSkip={player.playback.skipAd}
      onResume={isPaused ? player.playback.resume : undefined}
      skipRef={skip}
      onSkipFocus={() => {
        hasFocus.current = true;
      }}
    />
  );
}
