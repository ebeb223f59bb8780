import { useNavigation } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useLatest } from "vyx-common/react";
import { apiClient } from "../../api/client";
import { getLive } from "../../app/content/reads";
import { appEnv } from "../../app/environment";
import { useSessionState } from "../../app/session/session-provider";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { steadyTimers, timers } from "../../platform/timers";
import { TvFrame } from "../../ui/tv/tv-frame";
import { prerollCap, usePlaybackAdRules } from "../ads";
import { fullBottomBar } from "../chrome/chrome-places";
import { PlayerSurface, usePlayerEngine } from "../engine-adapters";
import type { PlayerEngineChoice } from "../engine-adapters/choose-player-engine";
import type { StreamHost } from "../stream/stream-host";
import { useHostSession } from "../stream/use-host-session";
import { loadTrackChoice, saveTrackChoice } from "../tracks";
import { usePlayPauseKey } from "../use-play-pause-key";
import { usePlayerState } from "../use-player-state";
import { createFullPlayerController, type FullPlayerController } from "./full-player-controller";
import { PlayerLayers } from "./player-layers";
import type { PlayingMedia } from "./playing-media";

interface EngineProps {
  media: PlayingMedia;
  /** How many episodes in a row have started by themselves. */
  chain: number;
  host: StreamHost;
  onClose: () => void;
}

interface PictureProps {
  player: FullPlayerController;
  choice: PlayerEngineChoice;
  live: boolean;
}

function Picture({ player, choice, live }: PictureProps) {
  const insets = useSafeAreaInsets();
  const isCovered = usePlayerState(player, (each) => each.showsControls());
  return <PlayerSurface choice={choice} coveredHeight={isCovered ? fullBottomBar(insets, live) : 0} />;
}

async function readProgrammes(channelId: string) {
  const { channels } = await getLive();
  const channel = channels.find(({ id }) => id === channelId);
  return [channel?.onNow, channel?.next].filter((programme) => programme !== undefined);
}

/** Plays one title or channel on the whole screen, with its controls over it. */
export function Engine({ media, chain, host, onClose }: EngineProps) {
  const { vod, live } = media;
  const navigation = useNavigation<GateNavigation>();
  const choice = usePlayerEngine();
  const rules = usePlaybackAdRules(choice.kind);
  const { activeProfile, refresh } = useSessionState();
  const latest = useLatest({ activeProfile });

  const beatNow = useHostSession(host, media, {
    savedSec: () => player.savedSec(),
    durationSec: () => player.durationSec(),
    isPlaying: () => player.view().isPlaying,
    isPaused: () => player.view().isPaused,
    subscribe: (listener) => player.subscribe(listener),
    pause: () => player.engine()?.pause(),
  });

  const [player] = useState(() =>
    createFullPlayerController({
      media,
      chain,
      choice,
      timers,
      times: appEnv(),
      rules,
      deviceAds: vod && {
        ads: vod.ads,
        rules,
        timers: steadyTimers,
        durationSec: vod.durationSec,
        prerollCap: prerollCap(),
        autoplayed: chain > 0,
      },
      autoplay: () => latest.current.activeProfile?.autoplayNext ?? true,
      subtitleSize: activeProfile?.subtitleSize ?? "medium",
      saveSubtitleSize(subtitleSize) {
        const id = latest.current.activeProfile?.id;
        if (id)
          apiClient
            .updateProfile(id, { subtitleSize })
            .then(() => refresh())
            .catch(() => {});
      },
      loadTracks: () => loadTrackChoice(activeProfile?.id),
      saveTracks: (part) => void saveTrackChoice(latest.current.activeProfile?.id, part),
      beatNow,
      onPosition: host.reached,
      readProgrammes: async () => (live ? readProgrammes(live.channelId) : []),
      onFailure: host.broke,
      isDeclined: host.isNextDeclined(),
      onDeclined: host.declineNext,
      onNext: (target) => navigation.replace?.("Player", target),
    }),
  );
  useEffect(() => {
    player.open();
    return player.close;
  }, [player]);

  useEffect(() => player.update({ vod, live }), [player, vod, live]);
  usePlayPauseKey(player);

  const isOver = usePlayerState(player, (each) => each.isOver());
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isOver) close();
  }, [isOver]);

  return (
    <>
      <Picture player={player} choice={choice} live={live !== undefined} />
      <TvFrame>
        <PlayerLayers player={player} media={media} onClose={onClose} />
      </TvFrame>
    </>
  );
}
