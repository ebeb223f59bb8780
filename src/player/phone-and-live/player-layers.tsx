import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { NextEpisode } from "vyx-common/models/playback";
import { useT } from "../../app/locale-provider";
import { isTV } from "../../platform/device";
import { FocusZone } from "../../tv/focus-zone";
import { Button } from "../../ui/controls/button";
import { useHeldStill } from "../../ui/controls/use-held-still";
import { Spinner } from "../../ui/status/spinner";
import { SIZES } from "../../ui/theme/sizes";
import { tokens } from "../../ui/theme/tokens";
import { AdOverlay } from "../ads";
import { fullPlayerAdPlace, fullTopBand } from "../chrome/chrome-places";
import { usePlayerState } from "../use-player-state";
import { barPadding } from "./controls/bar-padding";
import { BottomBar } from "./controls/bottom-bar";
import { FullPlayerLiveBadge } from "./controls/live-badge";
import { NextOverlay } from "./controls/next-overlay";
import { PicturePress } from "./controls/picture-press";
import { StillWatching } from "./controls/still-watching";
import { TopBar } from "./controls/top-bar";
import { Transport } from "./controls/transport";
import type { FullPlayerController } from "./full-player-controller";
import type { NextEpisodeCard } from "./next-episode";
import { headingOf, type PlayingMedia } from "./playing-media";
import { ChaptersSheet } from "./sheets/chapters-sheet";
import { TracksSheet } from "./sheets/tracks-sheet";

const SPINNER_SIZE = 48;

interface LayersProps {
  player: FullPlayerController;
  media: PlayingMedia;
  onClose: () => void;
}

interface ControlsProps extends LayersProps {
  onBarHeight(height: number): void;
}

function Controls({ player, media, onClose, onBarHeight }: ControlsProps) {
  const hasControls = usePlayerState(player, (each) => each.showsControls());
  const playPause = useRef<View>(null);
  const { isHeld, focusHandlers } = useHeldStill();
  const { hold, wake } = player.chrome;
  useEffect(() => {
    // On televisions a control always has focus.
    if (isTV()) return;
    hold(isHeld);
    return () => hold(false);
  }, [hold, isHeld]);
  return (
    <FocusZone
      pointerEvents="box-none"
      onFocus={() => {
        focusHandlers.onFocus();
        wake();
      }}
      onBlur={focusHandlers.onBlur}
      style={StyleSheet.absoluteFill}
    >
      <TopBar player={player} media={media} onClose={onClose} />
      {hasControls && <Transport player={player} isTitle={media.vod !== undefined} playPause={playPause} />}
      {hasControls && (
        <BottomBar player={player} media={media} playPause={playPause} onHeight={onBarHeight} />
      )}
    </FocusZone>
  );
}

/** Stays above the bar, which is higher where its controls take two lines. */
function SkipIntro({ player, barHeight }: { player: FullPlayerController; barHeight: number }) {
  const t = useT();
  const { paddingEnd } = barPadding(useSafeAreaInsets());
  return (
    <Button
      size="md"
      variant="secondary"
      icon="skip-next"
      label={t("player.skipIntro")}
      onPress={player.skipIntro}
      testID="player-skip-intro"
      style={[
        styles.skipIntro,
        { end: paddingEnd, bottom: Math.max(SIZES.player.skipBottom, barHeight + tokens.space[2]) },
      ]}
    />
  );
}

interface NextCardProps {
  player: FullPlayerController;
  card: NextEpisodeCard;
  next: NextEpisode;
}

function AdStrip({ player, live }: { player: FullPlayerController; live: boolean }) {
  const insets = useSafeAreaInsets();
  const ad = usePlayerState(player, (each) => each.view().ad);
  const canSkip = usePlayerState(player, (each) => each.view().canSkipAd);
  const isPaused = usePlayerState(player, (each) => each.view().isDeviceAdOn && each.view().isPaused);
  const chromeShown = usePlayerState(player, (each) => each.showsControls());
  if (!ad) return null;
  return (
    <AdOverlay
      tv={false}
      state={ad}
      canSkip={canSkip}
      onSkip={player.skipAd}
      onResume={isPaused ? player.resume : undefined}
      place={fullPlayerAdPlace(insets, { live, chromeShown })}
    />
  );
}

function NextCard({ player, card, next }: NextCardProps) {
  const t = useT();
  const state = usePlayerState(player, () => card.state());
  const isShown = usePlayerState(player, (each) => each.showsNextCard());
  const hasControls = usePlayerState(player, (each) => each.showsControls());
  if (!isShown) return null;
  return (
    <NextOverlay
      card={state.card}
      isLow={hasControls}
      total={card.countdownSec}
      episode={t("player.nextEpisode", { n: next.number, name: next.name })}
      onPlayNow={card.playNow}
      onCancel={card.cancel}
      onAgain={card.countAgain}
      onWatchCredits={card.watchCredits}
    />
  );
}

/** Everything that lies over the picture, from the bottom up. */
export function PlayerLayers({ player, media, onClose }: LayersProps) {
  const t = useT();
  const insets = useSafeAreaInsets();
  const isLoading = usePlayerState(player, (each) => !each.view().isLoaded && !each.showsControls());
  const showsBadge = usePlayerState(player, (each) => each.showsBadge());
  const showsTopBar = usePlayerState(player, (each) => each.showsTopBar());
  const canSkipIntro = usePlayerState(player, (each) => each.canSkipIntro());
  const phase = usePlayerState(player, (each) => each.next()?.state().card.phase);
  const next = usePlayerState(player, (each) => each.next());
  const sheet = usePlayerState(player, (each) => each.chrome.state().sheet);
  const [barHeight, setBarHeight] = useState(0);
  const { vod, live } = media;
  return (
    <>
      <PicturePress player={player} />
      {isLoading && (
        <View pointerEvents="none" style={styles.loading}>
          <Spinner size={SPINNER_SIZE} />
        </View>
      )}
      <AdStrip player={player} live={live !== undefined} />
      {live && (
        <FullPlayerLiveBadge
          shown={showsBadge}
          style={[styles.badge, { top: fullTopBand(insets), start: barPadding(insets).paddingStart }]}
        />
      )}
      {canSkipIntro && <SkipIntro player={player} barHeight={barHeight} />}
      {vod?.next && next && <NextCard player={player} card={next} next={vod.next} />}
      {showsTopBar && <Controls player={player} media={media} onClose={onClose} onBarHeight={setBarHeight} />}
      {phase === "still-watching" && (
        <StillWatching
          title={headingOf(media, undefined, t).name}
          onBack={onClose}
          onContinue={player.continueWatching}
        />
      )}
      {sheet === "tracks" && <TracksSheet player={player} tracks={vod?.tracks} />}
      {sheet === "chapters" && <ChaptersSheet player={player} />}
    </>
  );
}

const styles = StyleSheet.create({
  loading: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  badge: { position: "absolute" },
  skipIntro: { position: "absolute" },
});
