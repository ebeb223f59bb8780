import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { brandCover } from "../../app/launch/brand-cover";
import { useActiveProfile } from "../../app/session/session-provider";
import { steadyTimers } from "../../platform/timers";
import { useRemoteAction } from "../../tv/use-remote-action";
import { useTheme } from "../../ui/theme/theme";
import { prerollCap } from "../ads/preroll-cap";
import { usePlaybackAdRules } from "../ads/use-playback-ad-rules";
import { usePlayerEngine } from "../engine-adapters/use-player-engine";
import type { FullPlayerState, StreamHost } from "../stream/stream-host";
import { useHostSession } from "../stream/use-host-session";
import { loadTrackChoice, saveTrackChoice } from "../tracks/track-prefs";
import { usePlayerState } from "../use-player-state";
import { Picture } from "./picture";
import { PlayerAd } from "./player-ad";
import { PlayerOverlay } from "./player-overlay";
import { PlayerSpinner } from "./player-spinner";
import { createTvPlayerController } from "./tv-player-controller";
import { useHeldScreen } from "./use-held-screen";

interface EngineProps {
  film: Extract<FullPlayerState, { status: "vod" }>;
  titleId: string;
  host: StreamHost;
  onLeave: () => void;
  onNext: (episodeId: string) => void;
}

/** One stream of a title on the whole screen, with its controls over it. */
export function Engine({ film, titleId, host, onLeave, onNext }: EngineProps) {
  const { d: descriptor, start } = film;
  const { c } = useTheme();
  const choice = usePlayerEngine();
  const adRules = usePlaybackAdRules(choice.kind);
  const profileId = useActiveProfile()?.id;

  const beatNow = useHostSession(
    host,
    { vod: descriptor, titleId },
    {
      savedSec: () => player.playback.position(),
      durationSec: () => player.playback.state().controls.duration || descriptor.durationSec,
      isPlaying: () => player.playback.state().controls.playing,
      isPaused: () => player.playback.isPaused(),
      subscribe: (listener) => player.playback.subscribe(listener),
      pause: () => player.playback.pause(),
    },
  );

  const [player] = useState(() =>
    createTvPlayerController({
      descriptor,
      titleId,
      start,
      choice,
      timers: steadyTimers,
      adRules,
      prerollCap: prerollCap(),
      loadTracks: () => loadTrackChoice(profileId),
      saveTracks: (part) => void saveTrackChoice(profileId, part),
      beatNow,
      onFirstPicture: brandCover.firstFrame,
      onPosition: host.reached,
      onBroken: host.broke,
      onFailure: host.failed,
    }),
  );
  useEffect(() => player.update(descriptor), [player, descriptor]);
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    player.open();
    // The stream loads while everything over its picture is drawn.
    setIsOpen(true);
    return player.close;
  }, [player]);

  const exit = usePlayerState(player, (each) => each.exit());
  const end = useEffectEvent(() => {
    if (exit?.kind === "next" && descriptor.next) onNext(descriptor.next.episodeId);
    else onLeave();
  });
  useEffect(() => {
    if (exit) end();
  }, [exit]);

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
