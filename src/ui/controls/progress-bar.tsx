import { View } from "react-native";
import { clamp } from "vyx-common/models/values";
import { tvProgressSize } from "../../tv/tv-size";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

const PHONE_BAR = { height: SIZES.progress, radius: tokens.radius.sm };

interface ProgressBarProps {
  percent: number;
  /** Without one, what the bar stands on says how far it is. */
  label?: string;
  size?: "phone" | "tv";
}

export function ProgressBar({ percent, label, size = "phone" }: ProgressBarProps) {
  const theme = useTheme();
  const { height, radius } = size === "tv" ? tvProgressSize(theme) : PHONE_BAR;
  const done = clamp(percent, 0, 100);
  return (
    <View
      {...(label === undefined
        ? HIDDEN_FROM_READERS
        : {
            accessible: true,
            accessibilityRole: "progressbar",
            accessibilityLabel: label,
            accessibilityValue: { min: 0, max: 100, now: Math.round(done) },
          })}
      style={{ height, borderRadius: radius, overflow: "hidden", backgroundColor: theme.c.progressTrack }}
    >
      <View
        style={{
          width: `${done}%`,
          height: "100%",
          borderRadius: radius,
          backgroundColor: theme.c.progressFill,
        }}
      />
    </View>
  );
}
