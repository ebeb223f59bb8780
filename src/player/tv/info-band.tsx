import { LinearGradient } from "expo-linear-gradient";
import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { useI18n } from "../../app/locale-provider";
import { useTvType } from "../../tv/tv-type";
import { useTheme } from "../../ui/theme";
import { playerGeometry } from "./player-geometry";

type InfoBandProps = Pick<PlaybackDescriptor, "title" | "seasonNumber" | "episodeNumber">;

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
    <View testID="tv-player-info" pointerEvents="none" style={styles.band}>
      <LinearGradient
        colors={[c.scrimStrong, c.scrim, "transparent"]}
        locations={[0, 0.7, 1]}
        style={{
          paddingTop: band.padTop,
          paddingHorizontal: band.padX,
          paddingBottom: band.padBottom,
          gap: band.gap,
        }}
      >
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
      </LinearGradient>
    </View>
  );
});

const styles = StyleSheet.create({ band: { position: "absolute", top: 0, start: 0, end: 0 } });
