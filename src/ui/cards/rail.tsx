import { useCallback } from "react";
import { FlatList, type ListRenderItemInfo, StyleSheet, Text, View } from "react-native";
import type { CardItem, HomeRail } from "vyx-common/models/home";
import { useI18n } from "../../app/locale-provider";
import { Badge } from "../controls/badge";
import { Icon } from "../controls/icon";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { cardSize } from "./card-shape";
import { RailCard } from "./rail-card";
import { Settle } from "./settle";
import { useCardKeys } from "./use-card-keys";

interface RailProps {
  rail: HomeRail;
  onItem?: (item: CardItem) => void;
  onMore?: () => void;
}

const CARD_GAP = tokens.space[2];

function MoreLink({ label, onPress }: { label: string; onPress: () => void }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea accessibilityRole="link" accessibilityLabel={label} onPress={onPress} style={styles.more}>
      <Text style={[typeStyle(locale, "label"), { color: c.brand }]}>{label}</Text>
      <Icon name="chevron" size={18} color={c.brand} rtl={locale === "ar"} />
    </PressArea>
  );
}

/** A titled row of cards that comes to rest card by card. */
export function Rail({ rail, onItem, onMore }: RailProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { shape, items, more } = rail;
  const keys = useCardKeys(items);
  const step = cardSize(shape).width + CARD_GAP;

  const renderItem = useCallback(
    ({ item, index }: ListRenderItemInfo<CardItem>) => (
      <Settle index={index}>
        <RailCard item={item} shape={shape} onPress={onItem && (() => onItem(item))} />
      </Settle>
    ),
    [shape, onItem],
  );

  return (
    <View testID={rail.testID ?? `rail-${rail.id}`} style={styles.rail}>
      <View style={styles.header}>
        <Text
          accessibilityRole="header"
          numberOfLines={1}
          style={[typeStyle(locale, "rail_title"), styles.title, { color: c.ink }]}
        >
          {rail.title}
        </Text>
        {items.some(({ live }) => live) && (
          <View style={styles.live}>
            <Badge variant="live" label={t("match.live")} testID="live-badge" />
          </View>
        )}
        <View style={styles.space} />
        {onMore && more && <MoreLink label={more.label} onPress={onMore} />}
      </View>
      <FlatList
        horizontal
        data={items}
        keyExtractor={(_, index) => keys[index] ?? ""}
        renderItem={renderItem}
        showsHorizontalScrollIndicator={false}
        snapToInterval={step}
        decelerationRate="fast"
        contentContainerStyle={styles.cards}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  rail: { gap: tokens.space[3] },
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    paddingStart: tokens.space[4],
    paddingEnd: tokens.space[2],
  },
  title: { flexShrink: 1 },
  live: { alignSelf: "center" },
  space: { flex: 1 },
  more: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[1],
    minHeight: tokens.size.targetMin,
    paddingHorizontal: tokens.space[2],
  },
  cards: { paddingHorizontal: tokens.space[4], gap: CARD_GAP },
});
