import { Image, StyleSheet, Text, View } from "react-native";
import type { HeroSlide } from "vyx-common/models/content";
import { useArtImage } from "../../../app/artwork";
import { useI18n } from "../../../app/locale-provider";
import { SIZES } from "../../../ui/sizes";
import { useTheme } from "../../../ui/theme";
import { tokens } from "../../../ui/tokens";
import { typeStyle } from "../../../ui/type-style";
import { framingTransform } from "./modern-hero-model";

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
  const { c } = useTheme();
  const { locale } = useI18n();
  const art = useArtImage(logo?.url);
  const { logoWidth, logoHeight, titleSize, titleLine, titleSizeAr, titleLineAr } = SIZES.modernHero;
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
  const size =
    locale === "ar"
      ? { fontSize: titleSizeAr, lineHeight: titleLineAr }
      : { fontSize: titleSize, lineHeight: titleLine };
  return (
    <Text
      numberOfLines={2}
      testID="modern-hero-title"
      style={[
        typeStyle(locale, "display_md", 600),
        size,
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
