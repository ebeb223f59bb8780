import { Pressable } from "react-native";
import type { BrowseTile } from "vyx-common/models/search";
import { PressScale } from "../../../ui/controls/press-scale";
import { SearchTileFace } from "../tile-face";

interface SearchTileProps {
  tile: BrowseTile;
  width: number;
  height: number;
  onPress(): void;
}

export const SearchTile = ({ tile, width, height, onPress }: SearchTileProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={tile.label}
    onPress={onPress}
    testID={`browse-tile-${tile.id}`}
    style={{ width, height }}
  >
    {({ pressed }) => (
      <PressScale pressed={pressed}>
        <SearchTileFace
          tile={tile}
          ids={{
            art: `browse-art-${tile.id}`,
            name: `browse-name-${tile.id}`,
            title: `browse-title-${tile.id}`,
          }}
        />
      </PressScale>
    )}
  </Pressable>
);
