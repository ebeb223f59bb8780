import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { tvBadgeSize } from "../../tv/tv-size";
import { tvType } from "../../tv/tv-type";
import { SIZES } from "../theme/sizes";
import { type Theme, useTheme } from "../theme/theme";
import { type Palette, tokens } from "../theme/tokens";
import { TIGHT, typeStyle } from "../theme/type-style";
import { LiveDot } from "./live-dot";

export type BadgeVariant = "live" | "new" | "kids" | "soft" | "rating" | "quality";

interface BadgeLook {
  background: string;
  content: string;
  border?: string;
}

function badgeLook(variant: BadgeVariant, c: Palette): BadgeLook {
  switch (variant) {
    case "live":
      return { background: c.live, content: c.onLive };
    case "new":
      return { background: c.brandSoft, content: c.brand };
    case "kids":
      return { background: c.kids, content: c.onKids };
    case "soft":
      return { background: c.accentSoft, content: c.onAccentSoft };
    case "rating":
    case "quality":
      return { background: c.ratingBadge, content: c.ink, border: c.line };
    default:
      return { background: c.ratingBadge, content: c.ink };
  }
}

const PHONE_BADGE = {
  height: SIZES.badge,
  padding: tokens.space[2],
  gap: 1.5 * tokens.space[1],
  radius: tokens.radius.sm,
  dot: tokens.space[2],
};

interface BadgeProps {
  label: string;
  variant?: BadgeVariant;
  accessibilityLabel?: string;
  testID?: string;
  size?: "phone" | "tv";
}

const badgeText = (size: "phone" | "tv", locale: string, theme: Theme) =>
  size === "tv" ? tvType(locale, "tv_label", theme) : typeStyle(locale, "badge");

export function Badge({
  label,
  variant = "rating",
  accessibilityLabel = label,
  testID,
  size = "phone",
}: BadgeProps) {
  const theme = useTheme();
  const { locale } = useI18n();
  const { background, content, border } = badgeLook(variant, theme.c);
  const box = size === "tv" ? tvBadgeSize(theme) : PHONE_BADGE;
  return (
    <View
      accessible
      accessibilityRole="text"
      accessibilityLabel={accessibilityLabel}
      testID={testID}
      style={[
        styles.badge,
        {
          gap: box.gap,
          minHeight: box.height,
          paddingHorizontal: box.padding,
          borderRadius: box.radius,
          backgroundColor: background,
          borderWidth: border ? 1 : 0,
          borderColor: border,
        },
      ]}
    >
      {variant === "live" && <LiveDot color={content} size={box.dot} />}
      <Text
        numberOfLines={1}
        {...TIGHT}
        style={[badgeText(size, locale, theme), styles.text, { color: content }]}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { flexDirection: "row", alignItems: "center", alignSelf: "flex-start" },
  text: { flexShrink: 1, fontVariant: ["tabular-nums"] },
});
