import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { timeRange } from "vyx-common/i18n";
import {
  channelPrefixes,
  channelShortName,
  type OnNowChannel,
  progressPercent,
} from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { channelLogo } from "../../../nav/app-cards";
import { useTvType } from "../../../tv/tv-type";
import { LogoTile } from "../../../ui/cards/logo-tile";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { useTheme } from "../../../ui/theme/theme";
import { channelLabel } from "../channel-label";
import type { LiveFocus } from "./create-live-focus";
import { FocusCell } from "./focus-cell";
import { LiveButton } from "./live-button";
import type { LiveLayout } from "./live-layout";

interface OnNowCellProps {
  channel: OnNowChannel;
  index: number;
  now: number;
  layout: LiveLayout;
  focus: LiveFocus;
  preferred: boolean;
  time(iso: string): string;
  onPress(channelId: string): void;
  onFocus(index: number): void;
}

function Header({ channel, testID }: { channel: OnNowChannel; testID: string }) {
  const { c } = useTheme();
  const { type, scale } = useTvType();
  const logo = channelLogo(channel);
  const line = type("tv_label").lineHeight;
  return (
    <View style={[styles.header, { gap: 12 * scale }]}>
      {logo && <LogoTile logo={logo} testID={`${testID}-logo`} style={{ width: 2 * line, height: line }} />}
      <Text style={[type("tv_label", 400), styles.digits, { color: c.muted }]}>{channel.number}</Text>
      <Text numberOfLines={1} style={[type("tv_label"), styles.name, { color: c.muted }]}>
        {channelShortName(channel.name, channelPrefixes())}
      </Text>
    </View>
  );
}

/** A channel with what is on, or with a button where nothing is. */
export const OnNowCell = memo(function OnNowCell(props: OnNowCellProps) {
  const { channel, index, now, layout, focus, preferred, time, onPress } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();
  const at = { target: "onNowRow", index } as const;
  const { testID } = focus.bindingOf(at).target;
  const { onNow } = channel;
  const size = { ...layout.onNow, padding: layout.cellPad };
  const press = () => onPress(channel.id);
  const onFocus = () => props.onFocus(index);

  if (!onNow) {
    return (
      <View
        testID={`tv-live-onnow-open-${channel.id}`}
        style={[styles.cell, styles.open, size, { backgroundColor: c.surface }]}
      >
        <Header channel={channel} testID={testID} />
        <LiveButton
          focus={focus}
          at={at}
          preferred={preferred}
          icon="play"
          label={t("live.playNow")}
          accessibilityLabel={channelLabel(channel, [t("live.playNow")])}
          onPress={press}
          onFocus={onFocus}
        />
      </View>
    );
  }
  const [start, end] = [time(onNow.start), time(onNow.end)];
  return (
    <FocusCell
      focus={focus}
      at={at}
      preferred={preferred}
      label={channelLabel(channel, [onNow.name, `${start}–${end}`])}
      onPress={press}
      onFocus={onFocus}
      style={{ ...layout.onNow, backgroundColor: c.raised }}
    >
      <View style={[styles.texts, { padding: layout.cellPad }]}>
        <Header channel={channel} testID={testID} />
        <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
          {onNow.name}
        </Text>
        <Text numberOfLines={1} style={[type("tv_label", 400), styles.digits, { color: c.muted }]}>
          {timeRange(start, end, locale)}
        </Text>
        <ProgressBar percent={progressPercent(onNow, now)} label={t("live.progress")} size="tv" />
      </View>
    </FocusCell>
  );
});

const styles = StyleSheet.create({
  cell: { borderRadius: 12 },
  open: { alignItems: "flex-start", justifyContent: "space-between" },
  texts: { flex: 1, justifyContent: "space-between" },
  header: { flexDirection: "row", alignItems: "center" },
  digits: { fontVariant: ["tabular-nums"] },
  name: { flexShrink: 1 },
});
