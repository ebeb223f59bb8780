/*
 * Shows one title on TV and picks what fills the screen from the status of its stream host. The
 * host gets the request and the function that starts the title, and its state decides between the
 * engine, a spinner and a notice. Leaving and going on to the next episode both pass through
 * host.leave, with the navigation handed over as a callback.
 */
import { useNavigation } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { renewalAllowed } from "vyx-common/models/playback";
import { PLAYBACK_NOTICE } from "vyx-common/tv";
import { useAvailability } from "../../app/online-reporting";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { TV_SCREENS } from "../../tv/screens";
import { useRemoteAction } from "../../tv/use-remote-action";
import { TvUnavailable } from "../../ui/status/tv-unavailable";
import { useTheme } from "../../ui/theme/theme";
import { useHostEnd, useStreamHost } from "../stream/use-stream-host";
import { usePlayerState } from "../use-player-state";
import { Engine } from "./engine";
import { Notice } from "./notice";
import { PlayerSpinner } from "./player-spinner";
import { startPlayable } from "./start-playable";
import { stoppedNotice } from "./stopped-notice";

interface TvVodPlayerProps {
  titleId: string;
  startSec?: number;
  isDue?: boolean;
}

/** Plays a title or an episode, from the press on Play until Back. */
export function TvVodPlayer({ titleId, startSec, isDue }: TvVodPlayerProps) {
  const { c } = useTheme();
  const navigation = useNavigation<GateNavigation>();
  const host = useStreamHost(
    { kind: "vod", titleId, startSec, isDue },
    { startTitle: startPlayable, renewalAllowed },
  );
  const state = usePlayerState(host, (each) => each.state());

  const leave = () =>
    host.leave(() => {
      if (navigation.canGoBack()) navigation.goBack();
      // A link opened the player. Under another screen it would go on.
      else navigation.replace?.("Tabs", { screen: "Home" });
    });
  useHostEnd(host, leave);
  // Replaces this screen instead of stacking another on it, so Back from the next episode doesn't
  // return to this one.
  const playNext = (episodeId: string) =>
    host.leave(() => navigation.replace?.("Player", { titleId: episodeId }));

  // Only back is used up here. The last argument is false while a film is shown, when Engine has
  // onLeave for the same purpose.
  useRemoteAction((action) => {
    if (action === "back") leave();
    return action === "back";
  }, state.status !== "vod");

  function content() {
    switch (state.status) {
      case "vod":
        return (
          <Engine
            key={`${state.d.sessionId} ${host.attempt()}`}
            film={state}
            titleId={titleId}
            host={host}
            onLeave={leave}
            onNext={playNext}
          />
        );
      case "live":
      case "loading":
      case "background":
      case "over":
        return <PlayerSpinner />;
      case "down":
        return <Down onBack={leave} onRetry={host.restart} />;
      // Any status not named above ends here, so a newly added one shows a notice until it gets
      // its own case.
      default:
        return <Notice notice={stoppedNotice(state)} onBack={leave} onRetry={host.restart} />;
    }
  }

  return (
    <View testID="tv-player" style={[styles.screen, { backgroundColor: c.ground }]}>
      {content()}
    </View>
  );
}

/** The service didn't respond. Once it counts as back, the viewer can try again. */
function Down({ onBack, onRetry }: { onBack: () => void; onRetry: () => void }) {
  const { available } = useAvailability("playbackStart");
  if (available) return <Notice notice={PLAYBACK_NOTICE} onBack={onBack} onRetry={onRetry} />;
  const target = TV_SCREENS.TvPlayer.target("unavailableRetry");
  return <TvUnavailable cap="playbackStart" target={target} onBack={onRetry} />;
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
