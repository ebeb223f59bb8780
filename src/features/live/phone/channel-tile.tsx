import { StyleSheet, Text, type ViewStyle } from "react-native";
import { channelPrefixes, channelShortName } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { channelLogo } from "../../../nav/app-cards";
import { LogoTile } from "../../../ui/cards/logo-tile";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TIGHT, typeStyle } from "../../../ui/theme/type-style";

interface ChannelTileProps {
  channel: Parameters<typeof channelLogo>[0] & { name: string; number: number };
  testID: string;
  style: ViewStyle;
}

/** A channel's logo, or its name and number. */
export function ChannelTile({ channel, testID, style }: ChannelTileProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const caption = typeStyle(locale, "caption");
  return (
    <LogoTile
      logo={channelLogo(channel)}
      testID={testID}
      padding={tokens.space[1]}
      style={{ ...styles.tile, backgroundColor: c.surface, ...style }}
      fallback={
        <>
          <Text numberOfLines={1} {...TIGHT} style={[caption, styles.name, { color: c.ink }]}>
            {channelShortName(channel.name, channelPrefixes())}
          </Text>
          <Text {...TIGHT} style={[caption, { color: c.muted }]}>
            {channel.number}
          </Text>
        </>
      }
    />
  );
}

const styles = StyleSheet.create({
  tile: { borderRadius: tokens.radius.md, overflow: "hidden" },
  name: { paddingHorizontal: tokens.space[1] },
});
