import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { ArtworkImage } from "vyx-common/models/content";
import { useArtImage } from "../../app/content/artwork";
import { ArtPicture } from "./art-picture";

interface LogoTileProps {
  logo?: ArtworkImage;
  style?: StyleProp<ViewStyle>;
  padding?: number;
  fallback?: ReactNode;
  testID?: string;
}

export function LogoTile({ logo, style, padding = 0, fallback, testID }: LogoTileProps) {
  const art = useArtImage(logo?.url);
  return (
    <View style={[styles.tile, style]}>
      {art && !art.failed ? (
        <View
          pointerEvents="none"
          testID={testID}
          style={{ position: "absolute", top: padding, bottom: padding, start: padding, end: padding }}
        >
          <ArtPicture art={art} />
        </View>
      ) : (
        fallback
      )}
    </View>
  );
}

const styles = StyleSheet.create({ tile: { alignItems: "center", justifyContent: "center" } });
