import { StatusBar, StyleSheet, View } from "react-native";
import { useTheme } from "../../ui/theme/theme";
import { TvFrame, TvSafeArea } from "../../ui/tv/tv-frame";
import { PlayerWaiting } from "../player-waiting";
import type { FullPlayerMode, FullPlayerState } from "../stream/stream-host";
import { useHostEnd, useStreamHost } from "../stream/use-stream-host";
import { usePlayerState } from "../use-player-state";
import { Engine } from "./engine";
import type { PlayingMedia } from "./playing-media";
import { isStopped, StateView } from "./state-view";
import { usePlayerExit } from "./use-player-exit";

function playingMedia(mode: FullPlayerMode, state: FullPlayerState): PlayingMedia | null {
  if (state.status === "vod")
    return { vod: state.d, titleId: mode.kind === "vod" ? mode.titleId : undefined, start: state.start };
  return state.status === "live" ? { live: state.d, startSec: state.startSec } : null;
}

/** Plays a title or a channel on the whole screen. */
export function FullPlayer({ mode }: { mode: FullPlayerMode }) {
  const { c } = useTheme();
  const host = useStreamHost(mode);
  const state = usePlayerState(host, (each) => each.state());
  const close = usePlayerExit(state.status);
  useHostEnd(host, close);
  const media = playingMedia(mode, state);

  return (
    <TvSafeArea>
      <View testID="player-screen" style={[styles.screen, { backgroundColor: c.ground }]}>
        <StatusBar hidden />
        {media && (
          <Engine
            key={`${(media.vod ?? media.live).sessionId}:${host.attempt()}`}
            media={media}
            chain={mode.kind === "vod" ? (mode.chain ?? 0) : 0}
            host={host}
            onClose={close}
          />
        )}
        {["loading", "background", "over"].includes(state.status) && <PlayerWaiting />}
        {isStopped(state) && (
          <TvFrame>
            <StateView state={state} onClose={close} onRetry={host.restart} />
          </TvFrame>
        )}
      </View>
    </TvSafeArea>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
