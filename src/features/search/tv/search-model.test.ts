import "vyx-common/brand/pandovira";
import { describe, expect, it } from "vitest";
import {
  fieldFocused,
  focusAt,
  focusLeft,
  genreChosen,
  gridLeft,
  keyboardClosed,
  keyboardOpened,
  resultsArrived,
  SEARCH_START,
  type SearchFocus,
  searchBack,
} from "./search-focus";
import {
  cardSideReach,
  genreGrid,
  genreGridHeight,
  searchContentWidth,
  searchHeaderHeight,
  searchRowHeight,
  searchScreenHeight,
} from "./search-geometry";
import { searchFocusMove, startFocusMove } from "./search-moves";

const result = (index: number) => focusAt({ at: "result", index });
const genre = (index: number) => focusAt({ at: "genre", index });
const field = focusAt({ at: "field" });
const waiting = focusAt({ at: "field" }, true);
const away = focusAt({ at: "away" });

describe("focus", () => {
  it.each<[string, SearchFocus | null, SearchFocus | null]>([
    [
      "goes to the first result when the keyboard closes over results",
      keyboardClosed(keyboardOpened(), 3),
      result(0),
    ],
    ["waits in the field when there are none yet", keyboardClosed(keyboardOpened(), 0), waiting],
    ["goes on when they arrive", resultsArrived(waiting, 5), result(0)],
    ["waits after a genre was chosen", genreChosen(), waiting],
    ["goes to the last card of a shorter list", resultsArrived(result(7), 3), result(2)],
    ["goes to the field when the cards are gone", resultsArrived(result(7), 0), field],
    ["waits no longer once it has left the field", resultsArrived(focusLeft(waiting), 5), away],
    ["comes back to the field from elsewhere", fieldFocused(away), field],
    ["leaves the grid for the side navigation", gridLeft(genre(2)), away],
    ["goes to the field on Back", searchBack(result(3)), field],
    ["lets others have Back in the field", searchBack(field), null],
  ])("%s", (_, state, expected) => expect(state).toEqual(expected));

  it("keeps the very state when nothing changes", () => {
    const keyboard = keyboardOpened();
    const given = result(1);
    expect(keyboardClosed(given, 3)).toBe(given);
    expect(fieldFocused(keyboard)).toBe(keyboard);
    expect(resultsArrived(SEARCH_START, 5)).toBe(SEARCH_START);
    expect(gridLeft(away)).toBe(away);
  });

  it.each([
    [7, "focusDown", false, result(11)],
    [7, "focusUp", false, result(2)],
    [7, "focusRight", false, result(8)],
    [7, "focusRight", true, result(6)],
    [4, "focusRight", false, result(4)],
    [11, "focusDown", false, result(11)],
    [3, "focusUp", false, field],
  ] as const)("moves among 12 results from %i with %s (right to left: %s)", (from, action, rtl, to) => {
    expect(searchFocusMove(result(from), action, 12, rtl)).toEqual(to);
  });

  it("moves among the genre tiles and out of them", () => {
    expect(startFocusMove(genre(0), "focusLeft", 8, 4)).toBe("sideNav");
    expect(startFocusMove(genre(0), "focusRight", 8, 4, true)).toBe("sideNav");
    expect(startFocusMove(genre(5), "focusUp", 8, 4)).toEqual(genre(1));
    expect(startFocusMove(field, "focusDown", 0, 4)).toBe(field);
  });
});

describe("the page's measures", () => {
  it.each([
    [1920, 1080, { content: 1536, tile: 202.5, side: 16, down: 18, bottom: 18 }],
    [1280, 720, { content: 1021, tile: 135, side: 13, down: 14, bottom: 14 }],
    [960, 540, { content: 764, tile: 101.25, side: 11, down: 12, bottom: 12 }],
  ])("at %i × %i", (width, height, expected) => {
    const window = { width, height };
    const { tile, columns, reach, pad } = genreGrid(window);
    const content = searchContentWidth(window);
    const measured = { content, tile: tile.height, side: reach.side, down: reach.down, bottom: pad.bottom };
    expect(measured).toEqual(expected);
    expect(columns).toBe(4);
  });

  it("on the board", () => {
    const board = { width: 1920, height: 1080 };
    expect([searchHeaderHeight(board), searchRowHeight(board), searchScreenHeight(board)]).toEqual([
      238, 479, 733,
    ]);
    expect([cardSideReach(board), genreGridHeight(board, 5)]).toEqual([13, 12 + 2 * 202.5 + 24 + 18]);
  });
});
