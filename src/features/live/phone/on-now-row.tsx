import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { timeRange } from "vyx-common/i18n";
import { type OnNowChannel, progressPercent } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { channelLabel } from "../channel-label";
import { ChannelTile } from "./channel-tile";

interface OnNowRowProps {
  channel: OnNowChannel;
  first: boolean;
  now: number;
  time(iso: string): string;
  onPlay(channelId: string): void;
}

const TILE = { width: SIZES.live.tile, height: SIZES.live.tile };

/** A channel with what is on, or with a button where nothing is. */
export const OnNowRow = memo(function OnNowRow({ channel, first, now, time, onPlay }: OnNowRowProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { id, name, number, onNow, next } = channel;
  const testID = first ? "onnow-row-first" : `onnow-row-${id}`;
  const tile = <ChannelTile channel={channel} testID={`onnow-logo-${id}`} style={TILE} />;
  const meta = [typeStyle(locale, "meta"), { color: c.muted }];
  const press = () => onPlay(id);

  if (!onNow) {
    return (
      <View testID={testID} style={styles.row}>
        {tile}
        <Text numberOfLines={2} style={[typeStyle(locale, "body", 500), styles.texts, { color: c.ink }]}>
          {t("live.channelMeta", { channel: name, number })}
        </Text>
        <Button
          size="sm"
          variant="secondary"
          icon="play"
          label={t("live.playNow")}
          accessibilityLabel={`${name}, ${t("live.playNow")}`}
          testID={`onnow-play-${id}`}
          onPress={press}
        />
      </View>
    );
  }
  const [start, end] = [time(onNow.start), time(onNow.end)];
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={channelLabel(channel, [onNow.name, `${start}–${end}`])}
      testID={testID}
      onPress={press}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      {tile}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[typeStyle(locale, "body", 500), { color: c.ink }]}>
          {onNow.name}
        </Text>
        <Text style={meta}>{timeRange(start, end, locale)}</Text>
        <ProgressBar percent={progressPercent(onNow, now)} label={t("live.progress")} />
        {next && (
          <Text numberOfLines={1} testID={first ? "onnow-next-first" : undefined} style={meta}>
            {t("live.next", { time: time(next.start), title: next.name })}
          </Text>
        )}
      </View>
      <Icon name="chevron" size={20} color={c.faint} />
    </PressArea>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3], paddingVertical: tokens.space[2] },
  texts: { flex: 1, gap: tokens.space[1] },
});
