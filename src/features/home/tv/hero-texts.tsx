import { Image, StyleSheet, Text, View } from "react-native";
import type { HomeHero } from "vyx-common/models/home";
import { useArtImage } from "../../../app/content/artwork";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { Badge } from "../../../ui/controls/badge";
import { nameStyle } from "../../../ui/theme/name-style";
import { useTheme } from "../../../ui/theme/theme";
import { FITTED, fontFor } from "../../../ui/theme/type-style";
import { TV_HERO_SYNOPSIS_LINES, tvHeroLayout } from "./hero-layout";

interface HeroTextsProps {
  hero: HomeHero;
  width: number;
  /** Replaces the title in the modern hero. */
  logo?: { url?: string; width: number; height: number };
  modern: boolean;
}

function HeroTitle({ hero, width }: Pick<HeroTextsProps, "hero" | "width">) {
  const theme = useTheme();
  const { locale } = useI18n();
  const box = { ...tvHeroLayout(theme).title, width, lines: 1 };
  return (
    <Text
      accessibilityRole="header"
      {...FITTED}
      numberOfLines={1}
      testID="tv-home-hero-title"
      style={[nameStyle(hero.title, box, locale), { color: theme.c.ink }]}
    >
      {hero.title}
    </Text>
  );
}

function HeroName({ hero, width, logo }: Omit<HeroTextsProps, "modern">) {
  const art = useArtImage(logo?.url);
  if (!logo || !art || art.skeleton || art.failed) return <HeroTitle hero={hero} width={width} />;
  return (
    <View
      accessible
      accessibilityRole="header"
      accessibilityLabel={hero.title}
      testID="tv-home-hero-logo"
      style={{ width: logo.width, height: logo.height }}
    >
      <Image
        source={art.source}
        onError={art.onError}
        resizeMode="contain"
        accessibilityIgnoresInvertColors
        style={[StyleSheet.absoluteFill, styles.logo]}
      />
    </View>
  );
}

export function HeroTexts({ hero, width, logo, modern }: HeroTextsProps) {
  const theme = useTheme();
  const { c } = theme;
  const { locale } = useI18n();
  const { type, size } = useTvType();
  const { gap, synopsis } = tvHeroLayout(theme);
  const line = { fontFamily: fontFor(locale, 400), ...synopsis, color: c.ink };
  return (
    <>
      {hero.eyebrow &&
        (modern ? (
          <Badge variant="new" size="tv" label={hero.eyebrow} testID="tv-home-hero-badge" />
        ) : (
          <Text numberOfLines={1} style={[type("tv_label"), { color: c.muted }]}>
            {hero.eyebrow}
          </Text>
        ))}
      <HeroName hero={hero} width={width} logo={logo} />
      <View testID="tv-home-hero-meta" style={[styles.meta, { gap }]}>
        {hero.badges.map((badge) => (
          <Badge key={badge} variant="rating" size="tv" label={badge} />
        ))}
        <Text numberOfLines={1} style={[type("tv_body"), styles.shrink, { color: c.muted }]}>
          {hero.meta}
        </Text>
      </View>
      {hero.synopsis && (
        <Text
          numberOfLines={TV_HERO_SYNOPSIS_LINES}
          testID="tv-home-hero-synopsis"
          style={[size(28, 36), line]}
        >
          {hero.synopsis}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  meta: { flexDirection: "row", alignItems: "center" },
  shrink: { flexShrink: 1 },
  logo: { width: "100%", height: "100%" },
});
