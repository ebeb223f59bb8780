import { StyleSheet, Text, View } from "react-native";
import { minutesLeft, type OnNowChannel, type Programme, progressPercent } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { Badge } from "../../../ui/controls/badge";
import { Button } from "../../../ui/controls/button";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface FeaturedCardProps {
  channel: OnNowChannel;
  onNow: Programme;
  now: number;
  startOverOn: boolean;
  time(iso: string): string;
  onPlay(channelId: string, startOver?: boolean): void;
}

export function FeaturedCard({ channel, onNow, now, startOverOn, time, onPlay }: FeaturedCardProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { id, name, number, live } = channel;
  const meta = [typeStyle(locale, "meta"), { color: c.muted }];
  const until = t("live.until", { time: time(onNow.end) });
  const left = t("live.minLeft", { min: minutesLeft(onNow, now) });
  return (
    <View testID="live-featured" style={[styles.card, { backgroundColor: c.surface }]}>
      <View style={styles.row}>
        {live && <Badge label={t("player.live")} variant="live" testID="live-featured-badge" />}
        <Text numberOfLines={1} style={[meta, styles.channel]}>
          {t("live.channelMeta", { channel: name, number })}
        </Text>
      </View>
      <Text numberOfLines={2} style={[typeStyle(locale, "title"), { color: c.ink }]}>
        {onNow.name}
      </Text>
      <ProgressBar percent={progressPercent(onNow, now)} label={t("live.progress")} />
      <Text style={meta}>{`${until} · ${left}`}</Text>
      <View style={styles.row}>
        <Button
          icon="play"
          label={t("live.watch")}
          testID="live-featured-watch"
          onPress={() => onPlay(id)}
          style={styles.button}
        />
        {startOverOn && onNow.startOverAllowed && (
          <Button
            variant="secondary"
            icon="restart"
            label={t("live.startOver")}
            testID="live-featured-start-over"
            onPress={() => onPlay(id, true)}
            style={styles.button}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: tokens.space[3], padding: tokens.space[4], borderRadius: tokens.radius.lg },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  channel: { flexShrink: 1 },
  button: { flex: 1 },
});
