/*
 * Lays out one tab's row as a scrolling list of cards, and draws skeletons of the same size for
 * the time before there is a row. The page's size decides how many columns there are. Each item is
 * paired with the card made from it, since a cell needs both. Opening a card goes through the
 * focus hook to playback, while removing and pulling to refresh go to the store that is passed in.
 */
import { useCallback, useMemo } from "react";
import { FlatList, RefreshControl, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import {
  cardFor,
  type MyStuffCard,
  type MyStuffTabKey,
  type RowContent,
  tabOf,
} from "vyx-common/models/my-stuff";
import { useI18n } from "../../app/locale-provider";
import { usePlay } from "../../app/session/play-gate";
import { withAppTarget } from "../../nav/app-target";
import { isTV } from "../../platform/device";
import { FocusZone } from "../../tv/focus-zone";
import { CARD_SHAPES } from "../../ui/cards/card-shape";
import { useCardKeys } from "../../ui/cards/use-card-keys";
import { useSingleRemoval } from "../../ui/controls/use-single-removal";
import { Skeleton } from "../../ui/status/skeleton";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { usePageSize } from "../../ui/tv/tv-frame";
import { MyStuffCell } from "./my-stuff-cell";
import type { MyStuffStore } from "./my-stuff-store";
import { pageEdge } from "./page-edge";
import { useListFocus } from "./use-list-focus";

/**
 * The width calculation and the styles `pair` and `loading` share this gap. If they differed,
 * columns that were computed to fit could be wider than the page.
 */
const GAP = tokens.space[2];

/** No card is higher than half the page: a television shows more of them in a row. */
function useCellSize(tab: MyStuffTabKey) {
  const page = usePageSize();
  const isGrid = tabOf(tab).layout === "grid";
  const { ratio } = CARD_SHAPES[isGrid ? "portrait-128" : "landscape-240"];
  const sizeFor = (columns: number) => {
    // The page less both edges and the gaps between the columns is divided evenly, and rounded
    // down so that the sum can't exceed the page. If the page is 400 wide, the edge 16 and the gap
    // 8, two columns get (400 - 32 - 8) / 2 = 180 each.
    const width = Math.floor((page.width - 2 * pageEdge().x - (columns - 1) * GAP) / columns);
    return { columns, width, height: Math.round(width * ratio) };
  };
  // Each further column makes the cards narrower and so lower, until one fits in half the page.
  // For a grid on a page of 960 by 540, with an edge of 16, a gap of 8 and a ratio of 1.5, the
  // heights are 690, 456, 339 and 269, so it stops at five columns, below the limit of 270.
  let size = sizeFor(isGrid ? 2 : 1);
  while (size.height > page.height / 2) size = sizeFor(size.columns + 1);
  return size;
}

/**
 * Takes its size from the same hook as the list, so a placeholder is as large as the card that
 * follows it. Rows come from wrapping, not from the column count, and what doesn't fit is cut off.
 */
export function LoadingCards({ tab }: { tab: MyStuffTabKey }) {
  const { width, height } = useCellSize(tab);
  return (
    <View
      testID="mystuff-loading"
      accessibilityState={{ busy: true }}
      style={[styles.content, styles.loading]}
    >
      {[0, 1, 2, 3].map((index) => (
        <View key={index} style={styles.placeholder}>
          <Skeleton width={width} height={height} borderRadius={tokens.radius.md} index={index} />
          <Skeleton width={0.7 * width} height={tokens.space[4]} index={index} textOffset />
        </View>
      ))}
    </View>
  );
}

interface MyStuffCardsProps {
  tab: MyStuffTabKey;
  row: RowContent;
  editing: boolean;
  refreshing: boolean;
  store: MyStuffStore;
}

export function MyStuffCards({ tab, row, editing, refreshing, store }: MyStuffCardsProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { bottom } = useSafeAreaInsets();
  const { columns, width, height } = useCellSize(tab);
  const { items } = row;
  // Memoised so that a render for another reason, such as `editing` or `refreshing`, hands the
  // cells the same card objects.
  const entries = useMemo(
    () => items.map((item) => ({ item, card: withAppTarget(cardFor(item, tab, locale, t)) })),
    [items, tab, locale, t],
  );
  // A separate memo, because both hooks below take this array: it stays the same one for as long
  // as the entries do.
  const cards = useMemo(() => entries.map(({ card }) => card), [entries]);
  const keys = useCardKeys(cards);
  const focus = useListFocus(columns, cards);
  const play = usePlay();
  const { onOpen } = focus;
  const open = useCallback(
    (card: MyStuffCard) => {
      // The focus hook hears which card was opened before `play` acts on its target.
      onOpen(card);
      play(card.target);
    },
    [play, onOpen],
  );
  // A cell reports just an id, and the tab is added here because the store looks the entry up in
  // that tab's row. An id that the row no longer has is ignored there.
  const remove = useSingleRemoval((id) => store.remove(tab, id));
  return (
    <FocusZone remember={false} trap={focus.trap} style={styles.zone}>
      <FlatList
        {...focus.scroller}
        // Another tab begins at its top, and a list can't change its columns.
        key={`${tab} ${columns}`}
        data={entries}
        // A television's focus stays where it is when a card is removed, and the next one moves there.
        keyExtractor={(_, index) => (isTV() ? String(index) : (keys[index] ?? ""))}
        numColumns={columns}
        columnWrapperStyle={columns > 1 ? styles.pair : undefined}
        extraData={editing}
        renderItem={({ item: { card, item }, index }) => (
          <MyStuffCell
            card={card}
            item={item}
            tab={tab}
            index={index}
            width={width}
            height={height}
            editing={editing}
            tileRef={focus.refOf(index)}
            onFocus={focus.onFocus}
            onOpen={open}
            onRemove={remove}
          />
        )}
        refreshControl={
          <RefreshControl
            refreshing={refreshing}
            onRefresh={() => void store.refresh()}
            tintColor={c.brand}
            colors={[c.brand]}
          />
        }
        contentContainerStyle={[styles.content, { paddingBottom: bottom + tokens.space[24] }]}
      />
    </FocusZone>
  );
}

/**
 * `pair` is applied from two columns on, as a FlatList refuses a column wrapper style when it has
 * a single one.
 */
const styles = StyleSheet.create({
  zone: { flex: 1 },
  content: { gap: tokens.space[4], paddingHorizontal: tokens.space[4], paddingTop: tokens.space[2] },
  pair: { gap: GAP },
  loading: { flex: 1, flexDirection: "row", flexWrap: "wrap", columnGap: GAP, overflow: "hidden" },
  placeholder: { gap: tokens.space[1] },
});
