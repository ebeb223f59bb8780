import { StyleSheet, Text, type TextProps } from "react-native";
import { TV_PLAYER_BOARD } from "../../tv/player-geometry";
import { tvTypeSize } from "../../tv/tv-type";
import { useTheme } from "../../ui/theme/theme";

/** A time of the scrubber. Its digits are the same in every language. */
export function Timecode({ style, ...props }: TextProps) {
  const theme = useTheme();
  const { size, line } = TV_PLAYER_BOARD.timecode;
  const type = tvTypeSize("en", size, line, theme);
  return (
    <Text {...props} numberOfLines={1} style={[type, styles.digits, { color: theme.c.onPlayer }, style]} />
  );
}

const styles = StyleSheet.create({ digits: { fontVariant: ["tabular-nums"] } });
