import { useIsFocused, usePreventRemove } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { StreamGrant } from "vyx-common/models/playback";
import { ELSEWHERE_NOTICE, kidsStopNotice } from "vyx-common/tv";
import { brandCover } from "../../app/brand-cover";
import { localFirst } from "../../app/local-first";
import { useActiveProfile, useSession } from "../../app/session-provider";
import { timers } from "../../platform/timers";
import { useRemoteAction } from "../../tv/use-remote-action";
import { useTheme } from "../../ui/theme";
import { PlayerSurface } from "../engine/player-surface";
import { usePlayerEngine } from "../engine/use-player-engine";
import { useStreamSession } from "../session/use-stream-session";
import { loadTrackChoice, saveTrackChoice } from "../tracks/track-prefs";
import { InfoBand } from "./info-band";
import { PlayerControls } from "./player-controls";
import { PlayerSpinner } from "./player-spinner";
import { createTitlePlayer } from "./title-player";
import { useTrackLines } from "./track-rows";
import { usePlayerState } from "./use-player-state";
import type { StartPlace, VodHost } from "./vod-host";
import { WakeView } from "./wake-view";

interface EngineProps {
  grant: StreamGrant;
  start: StartPlace;
  host: VodHost;
}

/** One stream of a title on the whole screen, with its controls over it. */
export function Engine({ grant, start, host }: EngineProps) {
  const { descriptor } = grant;
  const { c } = useTheme();
  const choice = usePlayerEngine();
  const profileId = useActiveProfile()?.id;
  const isSignedIn = useSession()?.signedIn === true;

  const beatNow = useStreamSession(grant, () => host.ended(ELSEWHERE_NOTICE, player.playback.position()), {
    position: () => (isSignedIn ? player.playback.position() : undefined),
    titleId: grant.titleId,
    local: {
      itemId: descriptor.episodeId ?? grant.titleId,
      ...(descriptor.titleId !== grant.titleId && { titleId: descriptor.titleId }),
      position: () => player.playback.position(),
      duration: () => player.playback.state().controls.duration || descriptor.durationSec,
      store: localFirst(),
    },
    onBeatAccepted: host.beatAccepted,
    onBeatUnanswered: host.beatUnanswered,
    onKidsStop(code) {
      player.playback.pause();
      host.ended(kidsStopNotice(code), player.playback.state().controls.position);
    },
    onBackground: () => suspend(),
  });

  const [player] = useState(() =>
    createTitlePlayer({
      grant,
      start,
      choice,
      timers,
      startAds: () => undefined,
      skipsServerAds: false,
      loadTracks: () => loadTrackChoice(profileId),
      saveTracks: (part) => void saveTrackChoice(profileId, part),
      beatNow,
      onFirstPicture: brandCover.firstFrame,
      onFailure: host.failed,
      onEnded: host.ended,
    }),
  );
  useEffect(() => {
    player.open();
    return player.close;
  }, [player]);

  function suspend() {
    player.playback.pause();
    host.suspended(player.playback.position());
  }
  const covered = useEffectEvent(suspend);
  const isOnTop = useIsFocused();
  useEffect(() => {
    if (!isOnTop) covered();
  }, [isOnTop]);

  const exit = usePlayerState(player, ({ playback }) => playback.state().exit);
  const phase = usePlayerState(player, ({ playback }) => playback.state().controls.phase);
  const hasPicture = usePlayerState(player, ({ playback }) => playback.state().hasPicture);
  const isVisible = usePlayerState(player, ({ isOverlayVisible }) => isOverlayVisible());
  const canSkipAd = usePlayerState(player, (each) => each.canSkipAd());
  const menu = usePlayerState(player, (each) => each.menu());
  const lines = useTrackLines(menu);

  useRemoteAction(player.key);
  usePreventRemove(isVisible && !exit && phase !== "stopped", player.dismiss);
  useEffect(() => {
    if (exit?.kind === "next") host.next(exit.episodeId);
    else if (exit) host.leave();
  }, [exit, host]);

  return (
    <>
      <View testID="tv-player-video" pointerEvents="none" focusable={false} style={StyleSheet.absoluteFill}>
        <PlayerSurface choice={choice} onFirstFrame={player.playback.showPicture} />
      </View>
      {!hasPicture && (
        <View
          testID="tv-player-preframe"
          pointerEvents="none"
          style={[StyleSheet.absoluteFill, { backgroundColor: c.ground }]}
        />
      )}
      {phase === "loading" && <PlayerSpinner />}
      {!isVisible && !canSkipAd && <WakeView />}
      {isVisible && <InfoBand {...descriptor} />}
      {isVisible && <PlayerControls player={player} menu={menu} lines={lines} />}
    </>
  );
}
