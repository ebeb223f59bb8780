import { type Ref, useMemo, useState } from "react";
import { StyleSheet, type View } from "react-native";
import type { BrowseTile } from "vyx-common/models/search";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { createCardFocus } from "../../../ui/tv/card-focus";
import { CardFrame } from "../../../ui/tv/card-frame";
import { SearchTileFace } from "../tile-face";
import { genreGrid } from "./search-geometry";

interface TvGenreTileProps {
  ref?: Ref<View>;
  tile: BrowseTile;
  index: number;
  onPress(): void;
  onFocus(): void;
  onBlur(): void;
}

/** A genre to search for. */
export function TvGenreTile({ ref, tile, index, onPress, onFocus, onBlur }: TvGenreTileProps) {
  const { width, height } = useTheme();
  const { type } = useTvType();
  const [focus] = useState(createCardFocus);
  const { size, look } = useMemo(() => {
    const { tile: box, name } = genreGrid({ width, height });
    return {
      size: StyleSheet.create({ box }).box,
      look: { ...name, text: type("tv_label", 600), radius: tokens.radius.lg },
    };
  }, [width, height, type]);
  return (
    <CardFrame
      ref={ref}
      focus={focus}
      size={size}
      target={TV_SCREENS.TvSearch.target("genreItem", { index })}
      accessibilityLabel={tile.label}
      onPress={onPress}
      onFocus={onFocus}
      onBlur={onBlur}
    >
      <SearchTileFace
        tile={tile}
        look={look}
        ids={{
          art: `tv.TvSearch.genreArt.${index}`,
          name: `tv.TvSearch.genreName.${index}`,
          title: `tv.TvSearch.genreTitle.${index}`,
        }}
      />
    </CardFrame>
  );
}
