import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import Svg, { Defs, LinearGradient, Rect, Stop } from "react-native-svg";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { useI18n } from "../../app/locale-provider";
import { playerGeometry } from "../../tv/player-geometry";
import { useTvType } from "../../tv/tv-type";
import { HIDDEN_FROM_READERS } from "../../ui/theme/accessibility";
import { useTheme } from "../../ui/theme/theme";

type InfoBandProps = Pick<PlaybackDescriptor, "title" | "seasonNumber" | "episodeNumber">;

/** Scrims are the ground colour made translucent, and devices want a stop's opacity apart from its colour. */
const alphaOf = (scrim: string) => Number(/[\d.]+(?=\)$)/.exec(scrim)?.[0]);

/** A gradient that needn't be measured: it appears with a key press, which mustn't wait for it. */
function Shade() {
  const { c } = useTheme();
  return (
    <View {...HIDDEN_FROM_READERS} style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id="tv-player-shade" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={c.ground} stopOpacity={alphaOf(c.scrimStrong)} />
            <Stop offset="0.7" stopColor={c.ground} stopOpacity={alphaOf(c.scrim)} />
            <Stop offset="1" stopColor={c.ground} stopOpacity={0} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill="url(#tv-player-shade)" />
      </Svg>
    </View>
  );
}

/** What is playing, over the top of the picture. */
export const InfoBand = memo(function InfoBand(props: InfoBandProps) {
  const { title, seasonNumber: s, episodeNumber: e } = props;
  const theme = useTheme();
  const { t } = useI18n();
  const { size } = useTvType();
  const { c } = theme;
  const { band } = playerGeometry(theme);
  const { h1, episode } = band;
  const hasEpisode = s !== undefined && e !== undefined;
  if (!title && !hasEpisode) return null;
  return (
    <View
      testID="tv-player-info"
      pointerEvents="none"
      style={[
        styles.band,
        {
          paddingTop: band.padTop,
          paddingHorizontal: band.padX,
          paddingBottom: band.padBottom,
          gap: band.gap,
        },
      ]}
    >
      <Shade />
      {title && (
        <Text
          accessibilityRole="header"
          numberOfLines={1}
          testID="tv-player-title"
          style={[size(h1.size, h1.line, h1.weight), { color: c.onPlayer }]}
        >
          {title}
        </Text>
      )}
      {hasEpisode && (
        <Text
          numberOfLines={1}
          testID="tv-player-episode"
          style={[size(episode.size, episode.line, episode.weight), { color: c.onPlayer }]}
        >
          {t("player.episodeLine", { s, e })}
        </Text>
      )}
    </View>
  );
});

const styles = StyleSheet.create({ band: { position: "absolute", top: 0, start: 0, end: 0 } });
