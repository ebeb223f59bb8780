import { memo } from "react";
import type { BrowseTile } from "vyx-common/models/search";
import { useTheme } from "../../../ui/theme/theme";
import { FocusGrid } from "./focus-grid";
import { genreGrid, SEARCH_LAYOUT } from "./search-geometry";
import { TvGenreTile } from "./tv-genre-tile";
import { type SearchPageFocus, useBelowFirstRow } from "./use-search-focus";

interface GenreCellProps {
  tile: BrowseTile;
  index: number;
  focus: SearchPageFocus;
  onChoose(tile: BrowseTile): void;
}

const GenreCell = memo(function GenreCell({ tile, index, focus, onChoose }: GenreCellProps) {
  return (
    <TvGenreTile
      {...focus.cellProps("genre", index)}
      tile={tile}
      index={index}
      onPress={() => onChoose(tile)}
    />
  );
});

interface GenreTilesProps extends Pick<GenreCellProps, "focus" | "onChoose"> {
  tiles: readonly BrowseTile[];
}

export const GenreTiles = memo(function GenreTiles({ tiles, focus, onChoose }: GenreTilesProps) {
  const { columns, gap, pad } = genreGrid(useTheme());
  const { gridPad } = SEARCH_LAYOUT;
  const isBelowFirst = useBelowFirstRow(focus);
  return (
    <FocusGrid
      testID="tv-search-genres"
      items={tiles}
      columns={columns}
      gap={gap}
      entry={focus.cell("genre", 0)}
      isBelowFirst={isBelowFirst}
      style={{ paddingTop: pad.top - gridPad, paddingBottom: pad.bottom - gridPad }}
      renderCell={(tile, index) => (
        <GenreCell key={tile.id} tile={tile} index={index} focus={focus} onChoose={onChoose} />
      )}
    />
  );
});
