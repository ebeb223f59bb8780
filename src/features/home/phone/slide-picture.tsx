import { Image, StyleSheet, Text, View } from "react-native";
import type { HeroSlide } from "vyx-common/models/content";
import { useArtImage } from "../../../app/content/artwork";
import { useI18n } from "../../../app/locale-provider";
import { phoneNameStyle } from "../../../ui/theme/name-style";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { FITTED } from "../../../ui/theme/type-style";
import { framingTransform } from "./modern-hero-model";

const TITLE_LINES = 2;

interface SlideImageProps {
  slide: HeroSlide;
  width: number;
  height: number;
  first: boolean;
}

export function SlideImage({ slide, width, height, first }: SlideImageProps) {
  const { c } = useTheme();
  const art = useArtImage(slide.image.url);
  return (
    <View style={[styles.page, { width, height, backgroundColor: c.surface }]}>
      {art && !art.failed && (
        <Image
          source={art.source}
          onError={art.onError}
          resizeMode="cover"
          accessible={false}
          accessibilityIgnoresInvertColors
          testID={first ? "modern-hero-art" : undefined}
          style={{ width, height, transform: framingTransform(slide.framing, width, height) }}
        />
      )}
    </View>
  );
}

/** The title as its makers write it, else in plain text. */
export function Logo({ slide: { logo, card } }: { slide: HeroSlide }) {
  const { c, width, gutter } = useTheme();
  const { locale } = useI18n();
  const art = useArtImage(logo?.url);
  const { logoWidth, logoHeight } = SIZES.modernHero;
  if (art && !art.failed && !art.skeleton) {
    return (
      <Image
        source={art.source}
        onError={art.onError}
        resizeMode="contain"
        accessibilityLabel={card.name}
        accessibilityIgnoresInvertColors
        testID="modern-hero-logo"
        style={{ width: logoWidth, height: logoHeight }}
      />
    );
  }
  const box = { width: width - 2 * gutter, lines: TITLE_LINES };
  return (
    <Text
      {...FITTED}
      numberOfLines={TITLE_LINES}
      testID="modern-hero-title"
      style={[
        phoneNameStyle(card.name, SIZES.modernHero, box, locale),
        styles.title,
        { color: c.ink, textShadowColor: c.scrimStrong },
      ]}
    >
      {card.name}
    </Text>
  );
}

const styles = StyleSheet.create({
  page: { overflow: "hidden" },
  // A picture may be as light as the letters.
  title: { textShadowRadius: tokens.space[3] },
});
