import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { NextCardState } from "vyx-common/models/playback";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { fullTopBand } from "../../chrome/chrome-places";
import { barPadding } from "./bar-padding";
import { ButtonRow, RowButton } from "./button-row";
import { Ring } from "./ring";

const { radius, space } = tokens;
const { nextCard } = SIZES.player;
const EDGE = space[6];
/** Enough for a few words of the episode's name. */
const HEAD_WIDTH = 96;

interface NextOverlayProps {
  card: NextCardState;
  /** Lies in the space between the top bar and the buttons in the middle. */
  isLow: boolean;
  /** The countdown's full length, in seconds. */
  total: number;
  episode: string;
  onPlayNow: () => void;
  onCancel: () => void;
  onAgain: () => void;
  onWatchCredits: () => void;
}

/** Offers the next episode over the credits. */
export function NextOverlay(props: NextOverlayProps) {
  const { card, isLow, total, episode, onPlayNow, onCancel, onAgain, onWatchCredits } = props;
  const { c, width } = useTheme();
  const { locale, t } = useI18n();
  const insets = useSafeAreaInsets();
  const { paddingStart, paddingEnd } = barPadding(insets);
  if (card.phase === "off" || card.phase === "still-watching") return null;
  const isCounting = card.phase === "counting";
  return (
    <View
      testID="player-next"
      style={[
        styles.panel,
        { backgroundColor: c.raised },
        isLow
          ? [styles.low, { top: fullTopBand(insets), start: paddingStart, end: paddingEnd }]
          : [styles.corner, { width: Math.min(nextCard, width - 2 * EDGE) }],
      ]}
    >
      <View style={styles.head}>
        {isCounting && (
          <View
            accessible
            accessibilityRole="timer"
            accessibilityLabel={t("player.nextTimer", { sec: card.left })}
          >
            <Ring left={card.left} total={total} />
          </View>
        )}
        <View style={styles.growing}>
          <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>
            {t(isCounting ? "player.nextIn" : "player.next")}
          </Text>
          <Text numberOfLines={isLow ? 1 : 2} style={[typeStyle(locale, "body", 500), { color: c.ink }]}>
            {episode}
          </Text>
        </View>
      </View>
      <ButtonRow>
        <RowButton icon="play" label={t("player.playNow")} onPress={onPlayNow} testID="next-play-now" />
        <RowButton
          variant="secondary"
          label={t(isCounting ? "player.cancel" : "player.again")}
          onPress={isCounting ? onCancel : onAgain}
          testID={isCounting ? "next-cancel" : "next-again"}
        />
      </ButtonRow>
      <Button
        size="sm"
        variant="ghost"
        label={t("player.watchCredits")}
        onPress={onWatchCredits}
        testID="next-watch-credits"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { position: "absolute", columnGap: space[3], paddingHorizontal: space[4], borderRadius: radius.lg },
  corner: { end: EDGE, bottom: EDGE, rowGap: space[3], paddingVertical: space[4] },
  low: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "center",
    rowGap: space[2],
    paddingVertical: space[2],
  },
  head: { flexGrow: 1, minWidth: HEAD_WIDTH, flexDirection: "row", alignItems: "center", gap: space[3] },
  growing: { flex: 1 },
});
