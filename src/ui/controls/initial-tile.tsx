import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { initialOf } from "vyx-common/models/profiles";
import { useI18n } from "../../app/locale-provider";
import { profileColour } from "../theme/profile-colour";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { FITTED, fontFor } from "../theme/type-style";

interface InitialTileProps {
  size: number;
  initialSize: number;
  /** The profile's name. */
  name: string;
  /** As the service names it. */
  colour?: string | null;
  radius?: number;
  weight?: 500 | 600;
  /** Read out for the tile; one that stands beside its name needs none. */
  label?: string;
  /** Leaves the initial out, for what is drawn in its place. */
  plain?: boolean;
  /** Drawn over the tile. */
  children?: ReactNode;
}

/** The picture of a profile: its initial on its colour. */
export function InitialTile(props: InitialTileProps) {
  const { size, initialSize, name, colour, radius = tokens.radius.lg, weight = 500 } = props;
  const { label, plain = false, children } = props;
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View
      accessible={label !== undefined}
      accessibilityRole={label === undefined ? undefined : "image"}
      accessibilityLabel={label}
      style={[
        styles.tile,
        { width: size, height: size, borderRadius: radius, backgroundColor: profileColour(c, colour) },
      ]}
    >
      {!plain && (
        <Text
          {...FITTED}
          style={{
            fontFamily: fontFor(locale, weight),
            fontSize: initialSize,
            lineHeight: Math.round(initialSize * 1.2),
            color: colour === "kids" ? c.onKids : c.onBrand,
          }}
        >
          {initialOf(name)}
        </Text>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ tile: { alignItems: "center", justifyContent: "center" } });
