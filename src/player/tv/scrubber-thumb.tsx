import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "../../ui/theme";
import type { TypeStyle } from "../../ui/type-style";
import { playerGeometry } from "./player-geometry";

/** Times that a preview has room for. */
const PREVIEW_EM = 8;

interface ScrubberThumbProps {
  /** Its place on the bar in percent. */
  at: number;
  /** The time that the viewer looks at. */
  preview?: string;
  type: TypeStyle;
}

/** Marks a place on the scrubber's bar, which stands around it. */
export function ScrubberThumb({ at, preview, type }: ScrubberThumbProps) {
  const theme = useTheme();
  const { bar, thumb } = playerGeometry(theme);
  const { onPlayer } = theme.c;
  const width = PREVIEW_EM * type.fontSize;
  const centre = bar.height / 2;
  return (
    <View style={[styles.place, { start: `${at}%`, top: centre }]}>
      <View
        testID="tv.TvPlayer.seekThumb"
        style={{
          position: "absolute",
          top: -thumb.size / 2,
          start: -thumb.size / 2,
          width: thumb.size,
          height: thumb.size,
          borderRadius: thumb.size / 2,
          backgroundColor: onPlayer,
        }}
      />
      {preview && (
        <Text
          testID="tv.TvPlayer.seekPreview"
          numberOfLines={1}
          style={[
            type,
            styles.preview,
            { bottom: thumb.size / 2 + thumb.lift, start: -width / 2, width, color: onPlayer },
          ]}
        >
          {preview}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: "absolute", width: 0, height: 0 },
  preview: { position: "absolute", textAlign: "center", fontVariant: ["tabular-nums"] },
});
