import { memo } from "react";
import type { BrowseTile } from "vyx-common/models/search";
import { useTheme } from "../../../ui/theme/theme";
import { FocusGrid } from "./focus-grid";
import { genreGrid, SEARCH_LAYOUT } from "./search-geometry";
import { TvGenreTile } from "./tv-genre-tile";
import type { SearchPageFocus } from "./use-search-focus";

interface GenreTilesProps {
  tiles: readonly BrowseTile[];
  focus: SearchPageFocus;
  onChoose(tile: BrowseTile): void;
}

export const GenreTiles = memo(function GenreTiles({ tiles, focus, onChoose }: GenreTilesProps) {
  const { columns, gap, pad } = genreGrid(useTheme());
  const { gridPad } = SEARCH_LAYOUT;
  return (
    <FocusGrid
      testID="tv-search-genres"
      items={tiles}
      columns={columns}
      gap={gap}
      entry={focus.cell("genre", 0)}
      style={{ paddingTop: pad.top - gridPad, paddingBottom: pad.bottom - gridPad }}
      renderCell={(tile, index) => (
        <TvGenreTile
          key={tile.id}
          {...focus.cellProps("genre", index)}
          tile={tile}
          index={index}
          onPress={() => onChoose(tile)}
        />
      )}
    />
  );
});
