import { useNavigation } from "@react-navigation/native";
import { useEffect, useState, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { PLAYBACK_NOTICE } from "vyx-common/tv";
import { useAvailability } from "../../app/online-reporting";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { TV_SCREENS } from "../../tv/screens";
import { useRemoteAction } from "../../tv/use-remote-action";
import { TvUnavailable } from "../../ui/status/tv-unavailable";
import { useTheme } from "../../ui/theme/theme";
import { playbackDeps } from "../grants/playback-deps";
import { stopLate } from "../session";
import { dropHeld, noAnswer } from "../start";
import { titlePlaces } from "../start/title-places";
import { useStartAccess } from "../start/use-start-access";
import { useIsSeen } from "../use-is-seen";
import { Engine } from "./engine";
import { Notice } from "./notice";
import { PlayerSpinner } from "./player-spinner";
import { createVodHost, type VodHost } from "./vod-host";

interface TvVodPlayerProps {
  titleId: string;
  startSec?: number;
}

function useVodHost({ titleId, startSec }: TvVodPlayerProps): VodHost {
  const navigation = useNavigation<GateNavigation>();
  const { isSignedIn, beforeStart, onAuthRequired } = useStartAccess();
  const [host] = useState(() =>
    createVodHost({
      titleId,
      places: titlePlaces(startSec),
      streamDeps: () => playbackDeps(isSignedIn()),
      noAnswer,
      beforeStart,
      dropHeld,
      stopLate,
      onAuthRequired,
      onLeave() {
        if (navigation.canGoBack()) navigation.goBack();
        // A link opened the player. Under another screen it would go on.
        else navigation.replace?.("Tabs", { screen: "Home" });
      },
      onNext: (episodeId) => navigation.replace?.("Player", { titleId: episodeId }),
    }),
  );
  useEffect(() => {
    host.open();
    return host.close;
  }, [host]);
  return host;
}

/** Plays a title or an episode, from the press on Play until Back. */
export function TvVodPlayer(props: TvVodPlayerProps) {
  const { c } = useTheme();
  const host = useVodHost(props);
  const state = useSyncExternalStore(host.subscribe, host.state);
  const isSeen = useIsSeen();
  useEffect(() => host.seen(isSeen), [host, isSeen]);
  useRemoteAction((action) => {
    if (action === "back") host.leave();
    return action === "back";
  }, state.kind !== "playing");

  return (
    <View testID="tv-player" style={[styles.screen, { backgroundColor: c.ground }]}>
      {state.kind === "playing" && (
        <Engine
          key={`${state.grant.sessionId} ${state.grant.issuedAt}`}
          grant={state.grant}
          start={state.start}
          host={host}
        />
      )}
      {(state.kind === "loading" || state.kind === "suspended") && <PlayerSpinner />}
      {state.kind === "down" && <Down host={host} />}
      {state.kind === "notice" && <Notice notice={state.notice} onBack={host.leave} onRetry={host.retry} />}
    </View>
  );
}

/** The service didn't respond. Once it counts as back, the viewer can try again. */
function Down({ host }: { host: VodHost }) {
  const { available } = useAvailability("playbackStart");
  if (available) return <Notice notice={PLAYBACK_NOTICE} onBack={host.leave} onRetry={host.retry} />;
  const target = TV_SCREENS.TvPlayer.target("unavailableRetry");
  return <TvUnavailable cap="playbackStart" target={target} onBack={host.retry} />;
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
