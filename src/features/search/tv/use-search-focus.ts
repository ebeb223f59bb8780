import { useIsFocused } from "@react-navigation/native";
import { useEffect, useState, useSyncExternalStore } from "react";
import { Keyboard, type ScrollView, type View } from "react-native";
import { createListeners } from "vyx-common/models/ports";
import { useTabInitialFocus } from "../../../nav/tab-initial-focus";
import { sideNavOpen } from "../../../nav/tv-side-nav";
import { timers } from "../../../platform/timers";
import { requestFocus, requestFocusUntil } from "../../../tv/focus-request";
import type { FocusTarget, FocusView } from "../../../tv/focus-target";
import { TV_SCREENS } from "../../../tv/screens";
import { useRemoteAction } from "../../../tv/use-remote-action";
import { RETURN_REFOCUS_MS } from "../../../ui/tv/tv-text-field";
import { createFocusFollower } from "./focus-follower";
import { cellOf } from "./search-grid";

type Grid = "result" | "genre";

/** How a grid lies in rows. */
interface Rows {
  columns: number;
  /** From one row to the next. */
  pitch: number;
}

const UNKNOWN: Rows = { columns: 1, pitch: 0 };

function createSearchPageFocus() {
  const views = new Map<string, FocusView>();
  const scroller: { current: ScrollView | null } = { current: null };
  const field: { current: View | null } = { current: null };
  let hasFocus: string | undefined;
  let rows: Record<Grid, Rows> = { result: UNKNOWN, genre: UNKNOWN };

  const keyOf = (grid: Grid, index: number) => `${grid}.${index}`;
  const cell = (grid: Grid, index: number): FocusTarget => ({
    get current() {
      return views.get(keyOf(grid, index)) ?? null;
    },
  });

  const follower = createFocusFollower({
    focusField() {
      // At once: the next key may follow quickly.
      requestFocus(field);
      return requestFocusUntil(field, () => hasFocus === "field", RETURN_REFOCUS_MS);
    },
    focusResult: (index) =>
      requestFocusUntil(cell("result", index), () => hasFocus === keyOf("result", index)),
    isElsewhere: sideNavOpen,
    after: timers.after,
  });

  const rowChanges = createListeners();
  let focusedRow = 0;
  function noteRow(row: number) {
    focusedRow = row;
    rowChanges.emit();
  }
  /** Shows the focused row whole. */
  function showRow(row: number, pitch: number) {
    if (row === focusedRow) return;
    scroller.current?.scrollTo({ y: row * pitch, animated: true });
    noteRow(row);
  }
  /** At once: from the field, the next key looks for the first row below it. */
  function showTop() {
    scroller.current?.scrollTo({ y: 0, animated: false });
    noteRow(0);
  }
  const blurred = (key: string) => {
    if (hasFocus === key) hasFocus = undefined;
  };

  return {
    ...follower,
    scroller,
    field,
    cell,
    setRows(next: typeof rows) {
      rows = next;
    },
    onRow: rowChanges.add,
    isBelowFirstRow: () => focusedRow > 0,
    fieldProps: {
      onFocus() {
        hasFocus = "field";
        showTop();
        follower.fieldFocused();
      },
      onBlur() {
        blurred("field");
        follower.fieldBlurred();
      },
    },
    cellProps(grid: Grid, index: number) {
      const key = keyOf(grid, index);
      return {
        ref(view: FocusView | null) {
          if (view) views.set(key, view);
          else views.delete(key);
        },
        onFocus() {
          hasFocus = key;
          const { columns, pitch } = rows[grid];
          showRow(cellOf(index, columns).row, pitch);
          follower.cardFocused(grid, index);
        },
        onBlur() {
          blurred(key);
          follower.cardBlurred();
        },
      };
    },
  };
}

export type SearchPageFocus = ReturnType<typeof createSearchPageFocus>;

/** The focus of the search page. It follows the keyboard only while the viewer is on the page. */
export function useSearchFocus(resultCount: number): SearchPageFocus {
  const [focus] = useState(createSearchPageFocus);
  const isFocused = useIsFocused();
  useTabInitialFocus(TV_SCREENS.TvSearch, "searchField", focus.field);

  useEffect(() => {
    if (!isFocused) return;
    const events = [
      Keyboard.addListener("keyboardDidShow", focus.keyboardOpened),
      Keyboard.addListener("keyboardDidHide", focus.keyboardClosed),
    ];
    return () => {
      for (const event of events) event.remove();
      focus.left();
    };
  }, [isFocused, focus]);
  useEffect(() => focus.resultsChanged(resultCount), [focus, resultCount]);
  useRemoteAction((action) => action === "back" && focus.back());
  return focus;
}

export const useBelowFirstRow = ({ onRow, isBelowFirstRow }: SearchPageFocus): boolean =>
  useSyncExternalStore(onRow, isBelowFirstRow);
