import { StyleSheet, Text, View } from "react-native";
import { colourToken, initialOf } from "vyx-common/models/profiles";
import { useI18n } from "../app/locale-provider";
import { useTheme } from "../ui/theme/theme";
import { type Palette, tokens } from "../ui/theme/tokens";
import { fontFor } from "../ui/theme/type-style";

interface NavAvatarProps {
  size: number;
  initialSize: number;
  name: string;
  /** As the service names it. */
  colour?: string | null;
}

const colourIn = (palette: Palette, name: string): string | undefined =>
  Object.entries(palette).find(([key]) => key === name)?.[1];

export function NavAvatar({ size, initialSize, name, colour }: NavAvatarProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const backgroundColor = (colour && colourIn(c, colourToken(colour))) || c.tileLapis;
  return (
    <View style={[styles.tile, { width: size, height: size, backgroundColor }]}>
      <Text
        style={{
          fontFamily: fontFor(locale, 500),
          fontSize: initialSize,
          lineHeight: Math.round(initialSize * 1.2),
          color: colour === "kids" ? c.onKids : c.onBrand,
        }}
      >
        {initialOf(name)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: "center", justifyContent: "center", borderRadius: tokens.radius.md },
});
