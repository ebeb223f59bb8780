import { useIsFocused } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { playedItem, refusalOf, type StreamGrant } from "vyx-common/models/playback";
import { ELSEWHERE_NOTICE, kidsStopNotice, noticeFor } from "vyx-common/tv";
import { brandCover } from "../../app/launch/brand-cover";
import { localFirst } from "../../app/local-first/local-first";
import { useActiveProfile, useSession } from "../../app/session/session-provider";
import { timers } from "../../platform/timers";
import { useRemoteAction } from "../../tv/use-remote-action";
import { useTheme } from "../../ui/theme/theme";
import { prerollCap } from "../ads/preroll-cap";
import { usePlaybackAdRules } from "../ads/use-playback-ad-rules";
import { usePlayerEngine } from "../engine-adapters/use-player-engine";
import { savesPosition } from "../session/saves-position";
import { useStreamSession } from "../session/use-stream-session";
import type { StartPlace } from "../start/create-title-places";
import { loadTrackChoice, saveTrackChoice } from "../tracks/track-prefs";
import { usePlayerState } from "../use-player-state";
import { Picture } from "./picture";
import { PlayerAd } from "./player-ad";
import { PlayerOverlay } from "./player-overlay";
import { PlayerSpinner } from "./player-spinner";
import { createTvPlayerController } from "./tv-player-controller";
import { useHeldScreen } from "./use-held-screen";
import type { VodHost } from "./vod-host";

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
  const adRules = usePlaybackAdRules(choice.kind);
  const profileId = useActiveProfile()?.id;
  const isSaved = savesPosition(useSession());
  const played = playedItem(descriptor);

  const beatNow = useStreamSession(grant, () => host.ended(ELSEWHERE_NOTICE), {
    position: () => (isSaved ? player.playback.position() : undefined),
    titleId: grant.titleId,
    local: {
      ...played,
      position: () => player.playback.position(),
      duration: () => player.playback.state().controls.duration || descriptor.durationSec,
      store: localFirst(),
    },
    wanted: isSaved
      ? {
          // A series may have another episode due by now.
          item: { kind: "title", titleId: played.itemId },
          picture: {
            isPlaying: () => player.playback.state().controls.playing,
            subscribe: (listener) => player.playback.subscribe(listener),
          },
          onRefused(error) {
            player.playback.pause();
            host.ended(noticeFor(refusalOf(error)));
          },
        }
      : undefined,
    onBeatAccepted: host.beatAccepted,
    onBeatUnanswered: host.beatUnanswered,
    onKidsStop(code) {
      player.playback.pause();
      host.ended(kidsStopNotice(code));
    },
    onBackground: () => suspend(),
  });

  const [player] = useState(() =>
    createTvPlayerController({
      grant,
      start,
      choice,
      timers,
      adRules,
      prerollCap: prerollCap(),
      loadTracks: () => loadTrackChoice(profileId),
      saveTracks: (part) => void saveTrackChoice(profileId, part),
      beatNow,
      onFirstPicture: brandCover.firstFrame,
      onPosition: host.reached,
      onFailure: host.failed,
      onEnded: host.ended,
    }),
  );
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    player.open();
    // The stream loads while everything over its picture is drawn.
    setIsOpen(true);
    return player.close;
  }, [player]);

  function suspend() {
    player.playback.pause();
    host.suspended();
  }
  const covered = useEffectEvent(suspend);
  const isOnTop = useIsFocused();
  useEffect(() => {
    if (!isOnTop) covered();
  }, [isOnTop]);

  const exit = usePlayerState(player, ({ playback }) => playback.state().exit);
  useEffect(() => {
    if (exit?.kind === "next") host.next(exit.episodeId);
    else if (exit) host.leave();
  }, [exit, host]);

  useRemoteAction(player.key);
  useHeldScreen(player.holdsScreen, player.dismiss);

  const isLoading = usePlayerState(player, (each) => each.controls().phase === "loading");
  const hasPicture = usePlayerState(player, ({ playback }) => playback.state().hasPicture);
  return (
    <>
      <Picture player={player} choice={choice} />
      {!hasPicture && (
        <View
          testID="tv-player-preframe"
          pointerEvents="none"
          style={[StyleSheet.absoluteFill, { backgroundColor: c.ground }]}
        />
      )}
      <PlayerAd player={player} />
      {isLoading && <PlayerSpinner />}
      {isOpen && <PlayerOverlay player={player} descriptor={descriptor} />}
    </>
  );
}
