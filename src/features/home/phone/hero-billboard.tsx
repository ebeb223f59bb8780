import { LinearGradient } from "expo-linear-gradient";
import { Pressable, StyleSheet, Text, View } from "react-native";
import type { ArtworkImage } from "vyx-common/models/content";
import type { HomeAction, HomeHero } from "vyx-common/models/home";
import { useArtImage } from "../../../app/content/artwork";
import { useI18n } from "../../../app/locale-provider";
import { ArtPicture } from "../../../ui/cards/art-picture";
import { Veil } from "../../../ui/cards/veil";
import { Badge } from "../../../ui/controls/badge";
import { Button, type ButtonProps } from "../../../ui/controls/button";
import { ArtSkeleton } from "../../../ui/status/skeleton";
import { withAlpha } from "../../../ui/theme/colour";
import { phoneNameStyle } from "../../../ui/theme/name-style";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { FITTED, typeStyle } from "../../../ui/theme/type-style";

const { minHeight } = SIZES.hero;
const MAX_BADGES = 3;
const TITLE_LINES = 3;

interface HeroBillboardProps {
  hero: HomeHero;
  onPrimary?: () => void;
  onSecondary?: () => void;
  onTitle?: () => void;
  testID?: string;
  primaryTestID?: string;
}

function HeroPicture({ image }: { image: ArtworkImage }) {
  const { c } = useTheme();
  const art = useArtImage(image.url);
  return (
    <View
      accessible={Boolean(image.alt)}
      accessibilityRole="image"
      accessibilityLabel={image.alt}
      pointerEvents="none"
      testID="hero-art"
      style={styles.art}
    >
      {art?.skeleton && <ArtSkeleton height={minHeight} radius={0} testID="hero-art-skeleton" />}
      {art && !art.skeleton && !art.failed && <ArtPicture art={art} />}
      <LinearGradient colors={[withAlpha(c.surface, 0), c.surface]} style={styles.artFoot} />
    </View>
  );
}

const ActionButton = ({ action, ...button }: { action: HomeAction } & Omit<ButtonProps, "label">) => (
  <Button glass label={action.label} {...button} />
);

/** The title that the classic home opens with. */
export function HeroBillboard(props: HeroBillboardProps) {
  const { hero, onPrimary, onSecondary, onTitle } = props;
  const { testID = "hero-billboard", primaryTestID = "hero-primary" } = props;
  const { eyebrow, title, meta, badges, image, primary, secondary } = hero;
  const { c, width, gutter } = useTheme();
  const { locale } = useI18n();
  const isArabic = locale === "ar";
  const borderRadius = isArabic ? tokens.radius.lg : tokens.radius.xl;
  const box = { width: width - 4 * gutter, lines: TITLE_LINES };
  return (
    <View testID={testID} style={[styles.card, { borderRadius, backgroundColor: c.surface }]}>
      {image && <HeroPicture image={image} />}
      <Veil />
      <LinearGradient
        pointerEvents="none"
        colors={[c.scrimStrong, c.scrim, "transparent"]}
        locations={[0, 0.3, 1]}
        start={{ x: 0, y: 1 }}
        end={{ x: 0, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.content}>
        {eyebrow && (
          <Text numberOfLines={1} style={[typeStyle(locale, "label"), { color: c.muted }]}>
            {eyebrow}
          </Text>
        )}
        <Pressable
          accessibilityRole={onTitle ? "link" : "header"}
          accessibilityLabel={title}
          disabled={!onTitle}
          onPress={onTitle}
          testID={`${testID}-title`}
        >
          <Text
            {...FITTED}
            numberOfLines={TITLE_LINES}
            style={[phoneNameStyle(title, SIZES.hero, box, locale), { color: c.ink }]}
          >
            {title}
          </Text>
        </Pressable>
        {(badges.length > 0 || meta) && (
          <View style={styles.row}>
            {badges.slice(0, MAX_BADGES).map((badge) => (
              <Badge key={badge} variant="quality" label={badge} />
            ))}
            <Text numberOfLines={1} style={[typeStyle(locale, "meta"), styles.meta, { color: c.muted }]}>
              {meta}
            </Text>
          </View>
        )}
        {(primary || secondary) && (
          <View style={styles.row}>
            {primary && (
              <ActionButton
                action={primary}
                icon="play"
                onPress={onPrimary}
                testID={primaryTestID}
                style={styles.wide}
              />
            )}
            {secondary && (
              <ActionButton
                action={secondary}
                icon="plus"
                variant="secondary"
                onPress={onSecondary}
                testID="hero-secondary"
                style={isArabic && styles.wide}
              />
            )}
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight,
    justifyContent: "flex-end",
    marginHorizontal: tokens.space[4],
    overflow: "hidden",
  },
  art: { position: "absolute", top: 0, start: 0, end: 0, aspectRatio: 16 / 9 },
  artFoot: { position: "absolute", start: 0, end: 0, bottom: 0, height: "45%" },
  content: { gap: tokens.space[3], padding: tokens.space[4] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  meta: { flexShrink: 1 },
  wide: { flex: 1 },
});
