import { type ReactNode, useEffect } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { useConfig, useConfigLoaded } from "../../app/config/config-provider";
import { guestModeEnabled } from "../../app/config/guest-mode";
import { useI18n } from "../../app/locale-provider";
import { playNeedsSignIn } from "../../app/session/play-gate";
import { useSessionState } from "../../app/session/session-provider";
import { useOnAuthRequired } from "../../app/session/sign-in-gates";
import { Player } from "../../player/inline/player";
import { useStreamSession } from "../../player/session/use-stream-session";
import type { StreamHost } from "../../player/stream/stream-host";
import { useStreamHost } from "../../player/stream/use-stream-host";
import { usePlayerState } from "../../player/use-player-state";
import { Button } from "../../ui/controls/button";
import { Spinner } from "../../ui/status/spinner";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";

const { space } = tokens;

export const PlayerArea = ({ children }: { children: ReactNode }) => (
  <View style={styles.area}>{children}</View>
);

const Waiting = () => (
  <PlayerArea>
    <Spinner size={32} />
  </PlayerArea>
);

interface StoppedProps {
  title: string;
  message?: string;
  action: string;
  onPress: () => void;
}

function Stopped({ title, message, action, onPress }: StoppedProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PlayerArea>
      <Text style={[typeStyle(locale, "body_lg", 500), styles.text, { color: c.onPlayer }]}>{title}</Text>
      {message && <Text style={[typeStyle(locale, "meta"), styles.text, { color: c.muted }]}>{message}</Text>}
      <Button variant="secondary" size="md" label={action} onPress={onPress} />
    </PlayerArea>
  );
}

/** The service hears of the match as long as it plays, and of no position: there is none to return to. */
function PlayingMatch({ descriptor, host }: { descriptor: PlaybackDescriptor; host: StreamHost }) {
  useStreamSession(descriptor, () => host.stopped("elsewhere"), {
    onKidsStop: host.stopped,
    onBackground: () => host.stopped("background"),
  });
  return <Player descriptor={descriptor} onError={host.failed} />;
}

function TitlePlayback({ titleId }: { titleId: string }) {
  const { t } = useI18n();
  const host = useStreamHost({ kind: "vod", titleId });
  const state = usePlayerState(host, (each) => each.state());
  switch (state.status) {
    case "vod":
      return <PlayingMatch key={`${state.d.sessionId} ${host.attempt()}`} descriptor={state.d} host={host} />;
    case "elsewhere":
      return (
        <Stopped
          title={t("state.elsewhere.title")}
          message={t("state.elsewhere.body")}
          action={t("state.elsewhere.action")}
          onPress={host.restart}
        />
      );
    case "down":
    case "kids":
    case "failed":
      return <Stopped title={t("state.tryAgain")} action={t("state.tryAgain")} onPress={host.restart} />;
    default:
      return <Waiting />;
  }
}

/** Sends guests to sign in where they may not watch. */
function SignInFirst() {
  const onAuthRequired = useOnAuthRequired();
  useEffect(() => {
    if (guestModeEnabled()) onAuthRequired();
  }, [onAuthRequired]);
  return <Waiting />;
}

/** Plays a match as soon as it is known who watches, and anew for whoever watches next. */
export function MatchPlayback({ titleId }: { titleId: string }) {
  const { known, me, activeProfile } = useSessionState();
  const { switches } = useConfig();
  // Until it is loaded, nobody knows whether guests may watch.
  const isConfigured = useConfigLoaded();
  if (!known) return <Waiting />;
  if (playNeedsSignIn(me, switches)) return isConfigured ? <SignInFirst /> : <Waiting />;
  return <TitlePlayback key={`${titleId} ${me?.signedIn} ${activeProfile?.id}`} titleId={titleId} />;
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
  text: { textAlign: "center" },
});
