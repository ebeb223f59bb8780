import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import type { FocusTarget } from "../../../tv/focus-target";
import { FocusZone, trapAlongRow } from "../../../tv/focus-zone";

/** Without it, a key at the end of a short row would lead up into a longer one. */
const ROW_TRAP = { start: false, end: true };

interface FocusGridProps<Item> {
  testID: string;
  items: readonly Item[];
  columns: number;
  gap: number;
  /** The first cell, where focus enters. */
  entry: FocusTarget;
  /** Focus is below the first row. Up then stays in the grid, even if the rows above have scrolled out of sight. */
  isBelowFirst: boolean;
  renderCell(item: Item, index: number): ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Cells in rows that the remote moves through. */
export function FocusGrid<Item>(props: FocusGridProps<Item>) {
  const { testID, items, columns, gap, entry, isBelowFirst, renderCell, style } = props;
  const rowStarts = Array.from({ length: Math.ceil(items.length / columns) }, (_, row) => row * columns);
  return (
    <FocusZone
      testID={testID}
      remember={false}
      destinations={[entry]}
      trap={{ up: isBelowFirst }}
      style={[{ gap }, style]}
    >
      {rowStarts.map((start) => (
        <FocusZone key={start} remember={false} trap={trapAlongRow(ROW_TRAP)}>
          <View style={{ flexDirection: "row", gap }}>
            {items.slice(start, start + columns).map((item, col) => renderCell(item, start + col))}
          </View>
        </FocusZone>
      ))}
    </FocusZone>
  );
}
