import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { minutesLeft, type OnNowChannel, type Programme, progressPercent } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { FocusZone, trapAlongRow } from "../../../tv/focus-zone";
import { useTvType } from "../../../tv/tv-type";
import { Badge } from "../../../ui/controls/badge";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { useTheme } from "../../../ui/theme/theme";
import type { LiveFocus } from "./create-live-focus";
import { LiveButton } from "./live-button";
import type { LiveLayout } from "./live-layout";

interface FeaturedChannelProps {
  channel: OnNowChannel;
  onNow: Programme;
  now: number;
  restart: boolean;
  layout: LiveLayout;
  focus: LiveFocus;
  preferred: boolean;
  time(iso: string): string;
  onWatch(channelId: string, startOver?: boolean): void;
}

export const FeaturedChannel = memo(function FeaturedChannel(props: FeaturedChannelProps) {
  const { channel, onNow, now, restart, layout, focus, preferred, time, onWatch } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const { gap, art, progressMax } = layout;
  const { id, name, number, live } = channel;
  const ends = [
    t("live.until", { time: time(onNow.end) }),
    t("live.minLeft", { min: minutesLeft(onNow, now) }),
  ];
  return (
    <View testID="tv-live-featured" style={{ gap, maxWidth: 2 * art.width }}>
      <View style={[styles.row, { gap }]}>
        {live && <Badge label={t("player.live")} variant="live" size="tv" testID="tv-live-featured-badge" />}
        <Text numberOfLines={1} style={[type("tv_label"), styles.channel, { color: c.muted }]}>
          {t("live.channelMeta", { channel: name, number })}
        </Text>
      </View>
      <Text numberOfLines={2} style={[type("tv_title"), { color: c.ink }]}>
        {onNow.name}
      </Text>
      <View style={{ maxWidth: progressMax }}>
        <ProgressBar percent={progressPercent(onNow, now)} label={t("live.progress")} size="tv" />
      </View>
      <Text style={[type("tv_label", 400), { color: c.muted }]}>{ends.join(" · ")}</Text>
      <FocusZone
        remember={false}
        trap={trapAlongRow({ start: false, end: true })}
        style={[styles.row, { gap }]}
      >
        <LiveButton
          focus={focus}
          at={{ target: "watch" }}
          preferred={preferred}
          variant="primary"
          icon="play"
          label={t("live.watch")}
          onPress={() => onWatch(id)}
        />
        {restart && (
          <LiveButton
            focus={focus}
            at={{ target: "startOver" }}
            icon="restart"
            label={t("live.startOver")}
            onPress={() => onWatch(id, true)}
          />
        )}
      </FocusZone>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  channel: { flexShrink: 1 },
});
