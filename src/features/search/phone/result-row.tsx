import { memo } from "react";
import { Image, StyleSheet, Text, View } from "react-native";
import type { NavTarget } from "vyx-common/models/navigation";
import type { ReasonLine as Reason } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { ART_FILL, ART_RESIZE } from "../../../ui/cards/card-art";
import { LogoTile } from "../../../ui/cards/logo-tile";
import { Badge } from "../../../ui/controls/badge";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor, typeStyle } from "../../../ui/theme/type-style";
import type { SearchRow } from "../app-rows";
import { Highlighted } from "./highlighted";

const { thumb: THUMB, rankWidth, rankSize } = SIZES.search;
const LOGO_PADDING = tokens.space[1];

function Thumb({ row: { id, image, logo } }: { row: SearchRow }) {
  const { c } = useTheme();
  return (
    <View style={[styles.thumb, { backgroundColor: c.surface }]}>
      {image ? (
        <Image
          source={{ uri: image.url }}
          resizeMode={ART_RESIZE}
          accessibilityIgnoresInvertColors
          testID={`search-art-${id}`}
          style={ART_FILL}
        />
      ) : (
        <LogoTile
          logo={logo}
          padding={LOGO_PADDING}
          testID={`search-logo-${id}`}
          style={StyleSheet.absoluteFill}
          fallback={<Icon name="tv" color={c.muted} />}
        />
      )}
    </View>
  );
}

interface ReasonLineProps {
  reason: Reason;
  testID?: string;
}

function ReasonLine({ reason, testID }: ReasonLineProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <Text numberOfLines={1} testID={testID} style={[typeStyle(locale, "meta"), { color: c.muted }]}>
      {reason.before}
      <Highlighted text={reason.text} highlight={reason.highlight} />
      {reason.after}
    </Text>
  );
}

interface ResultRowProps {
  row: SearchRow;
  testID: string;
  reasonID?: string;
  onOpen(target: NavTarget): void;
}

/** One thing to watch. */
export const ResultRow = memo(function ResultRow({ row, testID, reasonID, onOpen }: ResultRowProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { rank, title, titleHighlight, live, meta, reason, label, target } = row;
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={() => onOpen(target)}
      testID={testID}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.cardHover }]}
    >
      {rank !== undefined && (
        <Text style={[styles.rank, { color: c.ink, fontFamily: fontFor(locale, 600) }]}>{rank}</Text>
      )}
      <Thumb row={row} />
      <View style={styles.texts}>
        <Highlighted
          numberOfLines={2}
          text={title}
          highlight={titleHighlight}
          style={[typeStyle(locale, "body", 500), { color: c.ink }]}
        />
        <View style={styles.facts}>
          {live && <Badge variant="live" label={t("search.live")} />}
          <Text numberOfLines={1} style={[typeStyle(locale, "meta"), styles.meta, { color: c.muted }]}>
            {meta}
          </Text>
        </View>
        {reason && <ReasonLine reason={reason} testID={reasonID} />}
      </View>
      <Icon name="chevron" size={20} color={c.muted} />
    </PressArea>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    paddingVertical: tokens.space[2],
  },
  rank: {
    minWidth: rankWidth,
    fontSize: rankSize,
    lineHeight: Math.round(rankSize * 1.2),
    fontVariant: ["tabular-nums"],
    textAlign: "center",
  },
  thumb: { ...THUMB, overflow: "hidden", borderRadius: tokens.radius.sm },
  texts: { flex: 1, gap: tokens.space[1] },
  facts: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  meta: { flexShrink: 1 },
});
