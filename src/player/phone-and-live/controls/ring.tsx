import { StyleSheet, Text, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { typeStyle } from "../../../ui/theme/type-style";

const { ring: size } = SIZES.player;

const STROKE = 5;
const RADIUS = (size - STROKE) / 2;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

/** A countdown: what is left of it is an arc from the top. */
export function Ring({ left, total }: { left: number; total: number }) {
  const { c } = useTheme();
  const circle = { cx: size / 2, cy: size / 2, r: RADIUS, strokeWidth: STROKE, fill: "none" };
  return (
    <View style={styles.ring}>
      <Svg width={size} height={size} style={styles.fromTop}>
        <Circle {...circle} stroke={c.progressTrack} />
        <Circle
          {...circle}
          stroke={c.progressFill}
          strokeDasharray={[CIRCUMFERENCE]}
          strokeDashoffset={CIRCUMFERENCE * (1 - left / Math.max(1, total))}
        />
      </Svg>
      <Text testID="next-countdown" style={[typeStyle("en", "timecode"), { color: c.onPlayer }]}>
        {left}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: "center", justifyContent: "center", width: size, height: size },
  fromTop: { position: "absolute", transform: [{ rotate: "-90deg" }] },
});
