import { LinearGradient } from "expo-linear-gradient";
import { useState } from "react";
import { StyleSheet, Text, type TextStyle, View } from "react-native";
import type { BrowseTile } from "vyx-common/models/search";
import { useI18n } from "../../app/locale-provider";
import { ArtPicture } from "../../ui/cards/art-picture";
import { TitleFill } from "../../ui/cards/title-fill";
import { HIDDEN_FROM_READERS } from "../../ui/theme/accessibility";
import { withAlpha } from "../../ui/theme/colour";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { TIGHT, typeStyle } from "../../ui/theme/type-style";

/** The look of a tile's name. */
export interface FaceLook {
  text: TextStyle;
  padX: number;
  padBottom: number;
  /** Least height of the band behind the name. */
  band: number;
  /** Height of the gradient above the band. */
  fade: number;
  radius: number;
}

const { genreName: PHONE_NAME } = SIZES.search;

const phoneLook = (locale: string): FaceLook => ({
  text: typeStyle(locale, "poster_title"),
  padX: tokens.space[3],
  padBottom: tokens.space[2],
  band: PHONE_NAME.band,
  fade: PHONE_NAME.fade,
  radius: tokens.radius.md,
});

interface GenreNameProps {
  name: string;
  testID: string;
  look: FaceLook;
}

/** A name at the foot of a picture. */
export function GenreName({ name, testID, look }: GenreNameProps) {
  const { c } = useTheme();
  const { text, padX, padBottom, band, fade } = look;
  const [height, setHeight] = useState(fade + band);
  const scrim = withAlpha(c.ground, PHONE_NAME.scrimOpacity);
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[styles.band, { paddingTop: fade }]}
    >
      <LinearGradient
        colors={[withAlpha(c.ground, 0), scrim, scrim]}
        locations={[0, Math.min(1, fade / Math.max(height, 1)), 1]}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.name, { minHeight: band, paddingHorizontal: padX, paddingBottom: padBottom }]}>
        <Text numberOfLines={PHONE_NAME.lines} {...TIGHT} testID={testID} style={[text, { color: c.ink }]}>
          {name}
        </Text>
      </View>
    </View>
  );
}

export interface SearchTileFaceProps {
  tile: BrowseTile;
  ids: Record<"art" | "name" | "title", string>;
  look?: FaceLook;
}

/** Fills a browse tile with its picture, or with its name. */
export function SearchTileFace({ tile, ids, look }: SearchTileFaceProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const [failed, setFailed] = useState(false);
  const { label, image, nameOverImage } = tile;
  const { radius } = look ?? phoneLook(locale);
  return (
    <View style={[styles.face, { borderRadius: radius, backgroundColor: c.surface }]}>
      {image && !failed ? (
        <>
          <ArtPicture art={{ source: { uri: image.url }, onError: () => setFailed(true) }} testID={ids.art} />
          {nameOverImage && <GenreName name={label} testID={ids.name} look={look ?? phoneLook(locale)} />}
        </>
      ) : (
        <View {...HIDDEN_FROM_READERS} style={StyleSheet.absoluteFill}>
          <TitleFill title={label} testID={ids.title} textStyle={look?.text} pad={look?.padX} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  face: { ...StyleSheet.absoluteFill, overflow: "hidden" },
  band: { position: "absolute", bottom: 0, start: 0, end: 0 },
  name: { justifyContent: "flex-end" },
});
