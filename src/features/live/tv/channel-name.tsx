import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { channelPrefixes, channelShortName, type GuideChannel } from "vyx-common/models/live";
import { channelLogo } from "../../../nav/app-cards";
import { useTvType } from "../../../tv/tv-type";
import { LogoTile } from "../../../ui/cards/logo-tile";
import { useTheme } from "../../../ui/theme/theme";
import type { LiveLayout } from "./live-layout";

interface ChannelNameProps {
  channel: GuideChannel;
  top: number;
  layout: LiveLayout;
}

/** At the head of a channel's row. */
export const ChannelName = memo(function ChannelName({ channel, top, layout }: ChannelNameProps) {
  const { c } = useTheme();
  const { type } = useTvType();
  const { cell, cellPad } = layout;
  const logo = channelLogo(channel);
  const side = cell - cellPad;
  return (
    <View style={[styles.cell, { top, height: cell, gap: cellPad }]}>
      {logo && (
        <LogoTile
          logo={logo}
          testID={`tv-live-guide-logo-${channel.id}`}
          style={{ width: side, height: side }}
        />
      )}
      <View style={styles.texts}>
        <Text style={[type("tv_label", 400), styles.number, { color: c.muted }]}>{channel.number}</Text>
        <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
          {channelShortName(channel.name, channelPrefixes())}
        </Text>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  cell: { position: "absolute", start: 0, end: 0, flexDirection: "row", alignItems: "center" },
  texts: { flex: 1 },
  number: { fontVariant: ["tabular-nums"] },
});
