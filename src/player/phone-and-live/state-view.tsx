import { type ReactElement, useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { failureNotice } from "vyx-common/models/playback";
import { ApiError, errorText } from "vyx-common/models/service";
import { useT } from "../../app/locale-provider";
import { claimFocus } from "../../tv/focus-request";
import { FocusZone } from "../../tv/focus-zone";
import { EmptyState } from "../../ui/status/empty-state";
import { ErrorState } from "../../ui/status/error-state";
import { Unavailable } from "../../ui/status/unavailable";
import { tokens } from "../../ui/theme/tokens";
import type { FullPlayerState } from "../stream/stream-host";
import { barPadding } from "./controls/bar-padding";
import { Ctrl } from "./controls/ctrl";

const { space } = tokens;

const GOES_ON = ["loading", "vod", "live", "background", "over"] as const;

type StoppedState = Exclude<FullPlayerState, { status: (typeof GOES_ON)[number] }>;

export const isStopped = (state: FullPlayerState): state is StoppedState =>
  !GOES_ON.some((status) => status === state.status);

interface StateViewProps {
  state: StoppedState;
  onClose: () => void;
  onRetry: () => void;
}

function Notice({ state, onClose, onRetry }: StateViewProps): ReactElement {
  const t = useT();
  const back = { label: t("nav.back"), onPress: onClose };
  switch (state.status) {
    case "down":
      return <Unavailable cap="playbackStart" always onBack={onRetry} />;
    case "kids":
      return (
        <EmptyState
          testID="player-kids-stop"
          title={t("player.kidsTitle")}
          message={errorText(t, new ApiError(403, state.code))}
          action={back}
        />
      );
    case "elsewhere":
      return (
        <EmptyState
          testID="player-elsewhere"
          title={t("state.elsewhere.title")}
          message={t("state.elsewhere.body")}
          action={{ label: t("state.elsewhere.action"), onPress: onRetry }}
        />
      );
    case "failed": {
      const { failure } = state;
      const testID = failureNotice(failure);
      switch (testID) {
        case "player-unavailable":
          return (
            <EmptyState
              testID={testID}
              title={t("player.unavailable")}
              message={t("player.unavailableHint")}
              action={back}
            />
          );
        case "player-error":
          return (
            <ErrorState
              testID={testID}
              title={t("player.error")}
              message={failure.kind === "error" ? errorText(t, failure.err) : undefined}
              onRetry={onRetry}
            />
          );
      }
    }
  }
}

/** Says why nothing plays, and what can be done about it. */
export function StateView(props: StateViewProps) {
  const t = useT();
  const insets = useSafeAreaInsets();
  const start = barPadding(insets).paddingStart;
  const notice = useRef<View>(null);
  const hadFocus = useRef(false);
  useEffect(() => claimFocus(notice, () => hadFocus.current), []);
  return (
    <View style={styles.page}>
      <FocusZone
        ref={notice}
        remember={false}
        onFocus={() => {
          hadFocus.current = true;
        }}
        style={styles.notice}
      >
        <Notice {...props} />
      </FocusZone>
      <View style={[styles.close, { top: Math.max(insets.top, space[2]), start }]}>
        <Ctrl icon="close" label={t("player.close")} onPress={props.onClose} testID="player-close" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, padding: space[6] },
  notice: { flex: 1 },
  close: { position: "absolute" },
});
