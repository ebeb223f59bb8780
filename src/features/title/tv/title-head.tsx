import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { tvSizeBox } from "../../../tv/tv-size";
import { useTvType } from "../../../tv/tv-type";
import { Badge } from "../../../ui/controls/badge";
import { nameStyle } from "../../../ui/theme/name-style";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { FITTED } from "../../../ui/theme/type-style";
import { TITLE_LINES, type TitleGeometry } from "./title-geometry";
import type { TvTitleLayout } from "./title-layout";

interface TitleHeadProps {
  layout: TvTitleLayout;
  geometry: TitleGeometry;
}

function Name({ layout: { name }, geometry }: TitleHeadProps) {
  const theme = useTheme();
  const { locale } = useI18n();
  const { size, line, tracking } = geometry.h1;
  const type = tvSizeBox(size, line, theme);
  const box = {
    ...type,
    width: geometry.infoWidth,
    lines: TITLE_LINES.name,
    letterSpacing: tracking * type.fontSize,
  };
  return (
    <Text
      accessibilityRole="header"
      {...FITTED}
      numberOfLines={TITLE_LINES.name}
      testID="tv-title-name"
      style={[nameStyle(name, box, locale), { color: theme.c.ink }]}
    >
      {name}
    </Text>
  );
}

/** Name, facts and synopsis of the title. */
export const TitleHead = memo(function TitleHead({ layout, geometry }: TitleHeadProps) {
  const { c } = useTheme();
  const { type, size, scale } = useTvType();
  const { eyebrow, rating, meta, synopsis, languages } = layout;
  const { headMinHeight, infoTop, startInset, infoWidth, infoGap } = geometry;
  const fact = [type("tv_label", 400), { color: c.muted }];
  return (
    <View testID="tv-title-head" style={{ minHeight: headMinHeight }}>
      <View
        testID="tv-title-info"
        style={{ width: infoWidth, marginTop: infoTop, marginStart: startInset, gap: infoGap }}
      >
        {eyebrow && (
          <Text
            numberOfLines={TITLE_LINES.eyebrow}
            testID="tv-title-eyebrow"
            style={[type("tv_label"), { color: c.muted }]}
          >
            {eyebrow}
          </Text>
        )}
        <Name layout={layout} geometry={geometry} />
        <View style={[styles.facts, { gap: tokens.space[4] * scale }]}>
          {rating && <Badge variant="rating" size="tv" label={rating} />}
          <Text numberOfLines={TITLE_LINES.meta} style={[fact, styles.meta]}>
            {meta}
          </Text>
        </View>
        {synopsis && (
          <Text
            numberOfLines={TITLE_LINES.synopsis}
            testID="tv-title-synopsis"
            style={[size(geometry.synopsis.size, geometry.synopsis.line), { color: c.ink }]}
          >
            {synopsis}
          </Text>
        )}
        {languages && (
          <Text numberOfLines={TITLE_LINES.languages} testID="tv-title-languages" style={fact}>
            {languages}
          </Text>
        )}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  facts: { flexDirection: "row", alignItems: "center" },
  meta: { flexShrink: 1 },
});
