import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Rail } from "../../../ui/cards/rail";
import { RailSkeleton } from "../../../ui/cards/rail-skeleton";
import { Button } from "../../../ui/controls/button";
import { FilterChip } from "../../../ui/controls/filter-chip";
import { Strip } from "../../../ui/controls/strip";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { HeroBillboard } from "./hero-billboard";
import { registerSection, type SectionProps } from "./section";

export function HeroSection({ block: { hero }, ctx }: SectionProps<"hero">) {
  const { primary, secondary, titleTarget } = hero;
  return (
    <View testID="home-hero">
      <HeroBillboard
        hero={hero}
        primaryTestID="home-hero-play"
        onPrimary={primary && (() => ctx.navigate(primary.target))}
        onSecondary={secondary && (() => ctx.navigate(secondary.target))}
        onTitle={() => ctx.navigate(titleTarget)}
      />
    </View>
  );
}

export function ChipsSection({ block, ctx }: SectionProps<"chips">) {
  return (
    <Strip
      selected={block.chips.findIndex(({ selected }) => selected)}
      accessibilityRole="toolbar"
      accessibilityLabel={block.label}
      testID="home-chips"
      inset={tokens.space[4]}
      gap={tokens.space[2]}
    >
      {block.chips.map(({ id, label, selected }) => (
        <FilterChip
          key={id ?? ""}
          label={label}
          selected={selected}
          onPress={() => ctx.pickGenre(selected ? null : id)}
          testID={`chip-${id ?? "all"}`}
        />
      ))}
    </Strip>
  );
}

export const RailSection = ({ block, ctx }: SectionProps<"rail">) => (
  <Rail
    rail={block.rail}
    onItem={({ target }) => ctx.navigate(target)}
    onMore={block.guide ? ctx.openGuide : undefined}
  />
);

export const RowLoading = ({ block: { sectionType, shape, title } }: SectionProps<"row-loading">) => (
  <View testID={`section-${sectionType}-loading`}>
    <RailSkeleton shape={shape} title={title} />
  </View>
);

export function RowError({ block: { sectionType, title, rowKey }, ctx }: SectionProps<"row-error">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const tryAgain = useTryAgain(() => ctx.retryRow(rowKey), "state.tryAgain");
  return (
    <View accessibilityRole="alert" testID={`section-${sectionType}-error`} style={styles.error}>
      <Text
        accessibilityRole="header"
        numberOfLines={1}
        style={[typeStyle(locale, "rail_title"), { color: c.ink }]}
      >
        {title}
      </Text>
      <View style={styles.retry}>
        <Text style={[typeStyle(locale, "body"), styles.text, { color: c.muted }]}>{t("home.rowError")}</Text>
        <Button size="sm" variant="secondary" {...tryAgain} />
      </View>
    </View>
  );
}

registerSection("hero", HeroSection);
registerSection("chips", ChipsSection);
registerSection("rail", RailSection);
registerSection("row-loading", RowLoading);
registerSection("row-error", RowError);

const styles = StyleSheet.create({
  error: { gap: tokens.space[3], paddingHorizontal: tokens.space[4] },
  retry: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  text: { flexShrink: 1 },
});
