import { Image, type ImageStyle, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { TitlePage } from "vyx-common/models/content";
import { backdropTestId, heroTreatment } from "vyx-common/models/title";
import { useArtImage } from "../../../app/content/artwork";
import { useI18n } from "../../../app/locale-provider";
import { ART_FILL } from "../../../ui/cards/card-art";
import { HeroShades } from "../../../ui/cards/hero-shades";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { phoneNameStyle } from "../../../ui/theme/name-style";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { FITTED, typeStyle } from "../../../ui/theme/type-style";

const { logo: LOGO_BOX } = SIZES.title;
const NAME_LINES = 3;
/** Height of the phone's own picture, of its width. */
const MOBILE_ART_RATIO = 6 / 5;

function Backdrop({ artwork }: Pick<TitlePage, "artwork">) {
  const { width } = useTheme();
  const image = artwork.heroMobile ?? artwork.hero16x9 ?? artwork.poster2x3;
  const art = useArtImage(image?.url);
  if (!image?.url) return null;
  const box: ImageStyle = artwork.heroMobile
    ? { position: "absolute", top: 0, start: 0, width, height: Math.round(width * MOBILE_ART_RATIO) }
    : ART_FILL;
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      testID={backdropTestId(image.url)}
      style={styles.backdrop}
    >
      {art && !art.skeleton && !art.failed && (
        <Image
          source={art.source}
          onError={art.onError}
          resizeMode="cover"
          accessibilityIgnoresInvertColors
          style={box}
        />
      )}
    </View>
  );
}

function Name({ page }: { page: TitlePage }) {
  const { c, width, gutter } = useTheme();
  const { locale } = useI18n();
  const treatment = heroTreatment(page);
  const logo = useArtImage(treatment.kind === "logo" ? treatment.url : undefined);
  if (treatment.kind === "logo" && logo && !logo.failed) {
    return (
      <View
        accessible
        accessibilityRole="header"
        accessibilityLabel={treatment.alt}
        testID="title-name"
        style={LOGO_BOX}
      >
        {!logo.skeleton && (
          <Image
            source={logo.source}
            onError={logo.onError}
            resizeMode="contain"
            accessibilityIgnoresInvertColors
            style={ART_FILL}
          />
        )}
      </View>
    );
  }
  const box = { width: width - 2 * gutter, lines: NAME_LINES };
  return (
    <Text
      accessibilityRole="header"
      {...FITTED}
      numberOfLines={NAME_LINES}
      testID="title-name"
      style={[phoneNameStyle(page.name, SIZES.title, box, locale), { color: c.ink }]}
    >
      {page.name}
    </Text>
  );
}

export function TitleHero({ page, height }: { page: TitlePage; height: number }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.hero, { height, backgroundColor: c.surface }]}>
      <Backdrop artwork={page.artwork} />
      <HeroShades height={height} topInset={top} middle={{ at: 0.6, opacity: 0.8 }} />
      <View style={styles.texts}>
        {page.tagline && (
          <Text numberOfLines={1} style={[typeStyle(locale, "label"), { color: c.muted }]}>
            {page.tagline}
          </Text>
        )}
        <Name page={page} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { justifyContent: "flex-end" },
  backdrop: { ...StyleSheet.absoluteFill, overflow: "hidden" },
  texts: { gap: tokens.space[2], paddingHorizontal: tokens.space[4] },
});
