import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { useLatest } from "vyx-common/react";
import { useI18n } from "../../app/locale-provider";
import { steadyTimers } from "../../platform/timers";
import { Badge } from "../../ui/controls/badge";
import { SIZES } from "../../ui/theme/sizes";
import { AdOverlay } from "../ads/ad-overlay";
import { prerollCap } from "../ads/preroll-cap";
import { usePlaybackAdRules } from "../ads/use-playback-ad-rules";
import { inlineAdPlace, inlineBreakPlace } from "../chrome/chrome-places";
import { inlinePlayerChrome } from "../chrome/chrome-rules";
import { PlayerSurface } from "../engine-adapters/player-surface";
import { usePlayerEngine } from "../engine-adapters/use-player-engine";
import { usePlayPauseKey } from "../use-play-pause-key";
import { usePlayerState } from "../use-player-state";
import { ControlBar, MuteButton } from "./control-bar";
import { createInlinePlayerController, type InlinePlayerOptions } from "./inline-player-controller";

interface PlayerProps extends Pick<InlinePlayerOptions, "onPaused" | "onError"> {
  descriptor: PlaybackDescriptor;
}

function PlayingMatch({ descriptor, onPaused, onError }: PlayerProps) {
  const { locale, t } = useI18n();
  const choice = usePlayerEngine();
  const rules = usePlaybackAdRules(choice.kind);
  const latest = useLatest({ onPaused, onError });
  const [player] = useState(() =>
    createInlinePlayerController({
      descriptor,
      choice,
      rules,
      deviceAds: { timers: steadyTimers, prerollCap: prerollCap() },
      locale,
      onPaused: (isPaused) => latest.current.onPaused(isPaused),
      onError: (code) => latest.current.onError(code),
    }),
  );
  useEffect(() => {
    void player.open();
    return player.close;
  }, [player]);

  const view = usePlayerState(player, (each) => each.view());
  const { contentControls } = inlinePlayerChrome(view.isDeviceAdOn);
  usePlayPauseKey(player, contentControls);
  return (
    <View accessibilityLabel={t("player.title")} style={styles.player}>
      <PlayerSurface choice={choice} />
      {descriptor.live && (
        <View pointerEvents="none" style={styles.badge}>
          <Badge variant="live" label={t("match.live").toLocaleUpperCase(locale)} />
        </View>
      )}
      {contentControls && <ControlBar player={player} view={view} />}
      {view.ad && (
        <AdOverlay
          tv={false}
          state={view.ad}
          canSkip={view.canSkipAd}
          onSkip={player.skipAd}
          onResume={view.isDeviceAdOn && !view.isPlaying ? player.resume : undefined}
          place={contentControls ? inlineAdPlace(view.time !== null) : inlineBreakPlace()}
        >
          {!contentControls && <MuteButton player={player} isMuted={view.isMuted} />}
        </AdOverlay>
      )}
    </View>
  );
}

/** A match's stream in its page. Another stream gets a player of its own. */
export const Player = (props: PlayerProps) => (
  <PlayingMatch key={`${props.descriptor.sessionId} ${props.descriptor.streamUrl}`} {...props} />
);

const styles = StyleSheet.create({
  player: { width: "100%", aspectRatio: 16 / 9, overflow: "hidden" },
  badge: { position: "absolute", top: SIZES.player.inline.padX, end: SIZES.player.inline.padX },
});
