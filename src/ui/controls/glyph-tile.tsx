import { View } from "react-native";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

const GLYPH_OPACITY = 0.42;

export const GlyphTile = ({ size, color }: { size: number; color: string }) => (
  <View
    style={{
      width: size,
      height: size,
      borderRadius: tokens.radius.md,
      backgroundColor: color,
      opacity: GLYPH_OPACITY,
    }}
  />
);

interface EmblemProps {
  size: number;
  glyph: number;
  color: string;
}

/** The picture of a screen that has nothing else to show. On a turned phone it leaves its room to the buttons. */
export function Emblem({ size, glyph, color }: EmblemProps) {
  const { c, height } = useTheme();
  if (height < SIZES.lowWindow) return null;
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: tokens.radius.lg,
        alignItems: "center",
        justifyContent: "center",
        backgroundColor: c.surface,
      }}
    >
      <GlyphTile size={glyph} color={color} />
    </View>
  );
}
