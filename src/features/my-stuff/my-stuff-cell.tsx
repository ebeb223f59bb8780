/*
 * Renders one card of the list: its tile, then progress and lines of text where the card has them,
 * with a remove button on top while editing. Editing takes the press away from the tile, which
 * leaves the button as the cell's one action. The cell holds no state and reports focus, opening
 * and removal through callbacks. It is memoised, so it renders again when a prop or a context that
 * it reads changes.
 */
import { memo, type Ref } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { PersonalRowItem } from "vyx-common/models/content";
import { type MyStuffCard, type MyStuffTabKey, ordinalId, removeLabel } from "vyx-common/models/my-stuff";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../../ui/controls/icon";
import { PressArea } from "../../ui/controls/press-area";
import { ProgressBar } from "../../ui/controls/progress-bar";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";
import { MyListTile } from "./my-list-tile";

/**
 * The callbacks take an index, a card or an id, so that one function can serve every cell. A new
 * closure for each cell at each render would defeat the memo.
 */
export interface MyStuffCellProps {
  card: MyStuffCard;
  item: PersonalRowItem;
  tab: MyStuffTabKey;
  /**
   * Position in the list, which goes into the test IDs and is what `onFocus` reports.
   */
  index: number;
  width: number;
  height: number;
  editing: boolean;
  tileRef?: Ref<View>;
  onFocus(index: number): void;
  onOpen(card: MyStuffCard): void;
  onRemove(id: string): void;
}

/**
 * Works from the row's own item instead of the card, and that item's id is what `onRemove` gets.
 * The cell passes all its props on, so a prop added to the cell arrives here too.
 */
function RemoveButton({ item, tab, index, onRemove }: Omit<MyStuffCellProps, "card">) {
  const { c } = useTheme();
  const { t } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={removeLabel(item, tab, t)}
      onPress={() => onRemove(item.id)}
      testID={ordinalId("mystuff-remove", index, item.id)}
      style={({ pressed }) => [
        styles.remove,
        { borderColor: c.line, backgroundColor: pressed ? c.cardHover : c.raised },
      ]}
    >
      <Icon name="close" size={SIZES.myStuff.removeIcon} color={c.ink} />
    </PressArea>
  );
}

/** A card of My stuff. While the viewer edits, it can only be removed. */
export const MyStuffCell = memo(function MyStuffCell(props: MyStuffCellProps) {
  const { card, index, width, height, editing, tileRef, onFocus, onOpen } = props;
  const { c } = useTheme();
  const { locale } = useI18n();
  const line = [typeStyle(locale, "meta"), { color: c.muted }];
  const firstID = (name: string) => (index === 0 ? `mystuff-continue-${name}-first` : undefined);
  // Focus events bubble, so the tile and the remove button both report this cell's index through
  // the outer view. Progress is compared with undefined because a card at 0 should still have its
  // bar, and an empty `meta` is left out so that it doesn't take up a line and a gap.
  return (
    <View onFocus={() => onFocus(index)} style={[styles.cell, { width }]}>
      <MyListTile
        ref={tileRef}
        item={card}
        width={width}
        height={height}
        testID={ordinalId("mystuff-card", index, card.id)}
        onPress={editing ? undefined : () => onOpen(card)}
      />
      {editing && <RemoveButton {...props} />}
      {card.progress !== undefined && (
        <View testID={firstID("progress")}>
          <ProgressBar percent={card.progress} label={card.title} />
        </View>
      )}
      {card.meta !== "" && (
        <Text numberOfLines={2} style={line}>
          {card.meta}
        </Text>
      )}
      {card.left && (
        <Text testID={firstID("left")} style={line}>
          {card.left}
        </Text>
      )}
    </View>
  );
});

/**
 * Read once when the module loads: the button has this shadow in whichever theme is active.
 */
const { offsetX, offsetY, blur, color } = tokens.shadow.float.dark;
const { removeButton } = SIZES.myStuff;

/**
 * Half the side as radius makes the button a circle, for example 20 for a side of 40. `end` puts
 * it in the left corner where the layout runs from right to left.
 */
const styles = StyleSheet.create({
  cell: { gap: tokens.space[1] },
  remove: {
    position: "absolute",
    top: tokens.space[2],
    end: tokens.space[2],
    alignItems: "center",
    justifyContent: "center",
    width: removeButton,
    height: removeButton,
    borderRadius: removeButton / 2,
    borderWidth: 1,
    boxShadow: [{ offsetX, offsetY, blurRadius: blur, color }],
  },
});
