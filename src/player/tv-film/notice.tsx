import { StyleSheet, Text, View } from "react-native";
import { errorText } from "vyx-common/models/service";
import type { PlayerNotice } from "vyx-common/tv";
import { useI18n } from "../../app/locale-provider";
import { TV_SCREENS } from "../../tv/screens";
import { useTvType } from "../../tv/tv-type";
import { useTryAgain } from "../../ui/status/use-try-again";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { TvButton } from "../../ui/tv/tv-button";

interface NoticeProps {
  notice: PlayerNotice;
  onBack: () => void;
  onRetry: () => void;
}

/** Stands in the video's place and says why. */
export function Notice({ notice, onBack, onRetry }: NoticeProps) {
  const { c } = useTheme();
  const { t, locale } = useI18n();
  const { type } = useTvType();
  const { testID, title, hint, err, action, actionLabel } = notice;
  const tryAgain = useTryAgain(onRetry, actionLabel);
  const body = hint ? t(hint) : err && errorText(t, err);
  return (
    <View testID={testID} style={styles.column}>
      <Text accessibilityRole="header" style={[type("tv_heading"), styles.text, { color: c.ink }]}>
        {t(title)}
      </Text>
      {body && <Text style={[type("tv_body"), styles.text, { color: c.muted }]}>{body}</Text>}
      <TvButton
        target={TV_SCREENS.TvPlayer.target(action)}
        autoFocus
        variant="primary"
        {...tryAgain}
        {...(action === "back" && { onPress: onBack })}
        lang={locale}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[24],
  },
  text: { textAlign: "center" },
});
