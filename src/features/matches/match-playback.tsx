import { useRoute } from "@react-navigation/native";
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { NavTarget, RouteName } from "vyx-common/models/navigation";
import type { PlaybackDescriptor, PlayFailure } from "vyx-common/models/playback";
import { useConfigLoaded } from "../../app/config/config-provider";
import { guestModeEnabled } from "../../app/config/guest-mode";
import { playAfter, useStepBeforePlay } from "../../app/session/play-gate";
import { useSession, useSessionState } from "../../app/session/session-provider";
import { useGateNavigation, useOnAuthRequired } from "../../app/session/sign-in-gates";
import { Player } from "../../player/inline/player";
import type { Picture } from "../../player/session/late-session";
import { useStreamSession } from "../../player/session/use-stream-session";
import type { FullPlayerState, StreamHost } from "../../player/stream/stream-host";
import { useHostEnd, useStreamHost } from "../../player/stream/use-stream-host";
import { usePlayerState } from "../../player/use-player-state";
import { Spinner } from "../../ui/status/spinner";
import { tokens } from "../../ui/theme/tokens";
import { InPlace } from "./player-place";
import { Stopped, type StoppedTexts } from "./stopped";

const { space } = tokens;

export const PlayerArea = ({ children }: { children: ReactNode }) => (
  <View style={styles.area}>{children}</View>
);

const Waiting = () => (
  <PlayerArea>
    <Spinner size={32} />
  </PlayerArea>
);

interface PlayingMatchProps {
  descriptor: PlaybackDescriptor;
  host: StreamHost;
}

/** A match has no place that another screen could go on from, so a paused one needn't wait for its session. */
const ALWAYS_PLAYING: Picture = {
  isPlaying: () => true,
  isPaused: () => false,
  subscribe: () => () => {},
};

/** Keeps the stream's session while the match plays, without positions: viewers don't resume a match. */
function PlayingMatch({ descriptor, host }: PlayingMatchProps) {
  const isSignedIn = useSession()?.signedIn === true;
  const isResting = usePlayerState(host, (each) => each.isResting());
  useStreamSession(isResting ? null : descriptor, () => host.stopped("elsewhere"), {
    wanted: isSignedIn ? { item: host.item(), picture: ALWAYS_PLAYING, onRefused: host.refused } : undefined,
    onBeatAccepted: host.beatAccepted,
    onKidsStop: host.stopped,
    onBackground: () => host.stopped("background"),
  });
  return <Player descriptor={descriptor} onPaused={host.paused} onError={host.failed} />;
}

const FAILED: StoppedTexts = { title: "state.tryAgain", action: "state.tryAgain" };

type PlayingOrNot = Exclude<FullPlayerState["status"], "failed"> | PlayFailure["kind"];

const STOPPED: Readonly<Record<PlayingOrNot, StoppedTexts | null>> = {
  loading: null,
  vod: null,
  live: null,
  background: null,
  over: null,
  elsewhere: {
    title: "state.elsewhere.title",
    message: "state.elsewhere.body",
    action: "state.elsewhere.action",
  },
  down: FAILED,
  kids: FAILED,
  auth: FAILED,
  unavailable: FAILED,
  error: FAILED,
};

interface TitlePlaybackProps {
  titleId: string;
  /** The viewer has finished the match elsewhere. */
  onOver: () => void;
}

function TitlePlayback({ titleId, onOver }: TitlePlaybackProps) {
  const host = useStreamHost({ kind: "vod", titleId });
  useHostEnd(host, onOver);
  const state = usePlayerState(host, (each) => each.state());
  /** The viewer's last one. Playback also starts again by itself. */
  const [retry, setRetry] = useState<{ attempt: number; after: StoppedTexts }>();
  const attempt = host.attempt();
  if (state.status === "vod") {
    return (
      <InPlace key={`${state.d.sessionId} ${attempt}`}>
        <PlayingMatch descriptor={state.d} host={host} />
      </InPlace>
    );
  }
  const isRetrying = state.status === "loading" && retry?.attempt === attempt;
  const texts = isRetrying
    ? retry.after
    : STOPPED[state.status === "failed" ? state.failure.kind : state.status];
  if (!texts) return <Waiting />;
  const restart = () => {
    setRetry({ attempt: attempt + 1, after: texts });
    host.restart();
  };
  return (
    <InPlace key="stopped">
      <PlayerArea>
        <Stopped {...texts} isRetrying={isRetrying} onRetry={restart} />
      </PlayerArea>
    </InPlace>
  );
}

/** Sends guests to sign in where they may not watch, and others to choose a profile, after which the match goes on. */
function StepFirst({ step }: { step: RouteName }) {
  const watch = useRoute() as NavTarget;
  const navigation = useGateNavigation();
  const onAuthRequired = useOnAuthRequired();
  const take = useEffectEvent(() => {
    if (step !== "SignIn") playAfter(step, watch, navigation);
    else if (guestModeEnabled()) onAuthRequired();
  });
  useEffect(() => take(), []);
  return <Waiting />;
}

/** Plays a match once the viewer is known, and restarts for the next viewer and for one who has finished it. */
export function MatchPlayback({ titleId }: { titleId: string }) {
  const { known, me, activeProfile } = useSessionState();
  const step = useStepBeforePlay();
  // Until it is loaded, nobody knows whether guests may watch.
  const isConfigured = useConfigLoaded();
  const [round, setRound] = useState(0);
  if (!known) return <Waiting />;
  if (step) return isConfigured ? <StepFirst key={step} step={step} /> : <Waiting />;
  return (
    <TitlePlayback
      key={`${titleId} ${me?.signedIn} ${activeProfile?.id} ${round}`}
      titleId={titleId}
      onOver={() => setRound(round + 1)}
    />
  );
}

const styles = StyleSheet.create({
  area: {
    width: "100%",
    aspectRatio: 16 / 9,
    alignItems: "center",
    justifyContent: "center",
    gap: space[3],
    padding: space[4],
  },
});
