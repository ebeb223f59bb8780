import { memo } from "react";
import type { CardItem } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { TV_SCREENS } from "../../../tv/screens";
import { TvCard } from "../../../ui/tv/tv-card";
import { FocusGrid } from "./focus-grid";
import { RESULT_SHAPE, SEARCH_LAYOUT } from "./search-geometry";
import { cellOf, SEARCH_COLUMNS } from "./search-grid";
import { type SearchPageFocus, useBelowFirstRow } from "./use-search-focus";

interface ResultCardProps {
  item: CardItem;
  index: number;
  focus: SearchPageFocus;
  onOpen(target: NavTarget): void;
}

const ResultCard = memo(function ResultCard({ item, index, focus, onOpen }: ResultCardProps) {
  return (
    <TvCard
      {...focus.cellProps("result", index)}
      item={item}
      accessibilityLabel={item.label}
      shape={RESULT_SHAPE}
      target={TV_SCREENS.TvSearch.target("resultItem", { index })}
      isLast={cellOf(index).col === SEARCH_COLUMNS - 1}
      onPress={() => onOpen(item.target)}
    />
  );
});

interface ResultCardsProps extends Pick<ResultCardProps, "focus" | "onOpen"> {
  items: readonly CardItem[];
}

/** Cards are keyed by place: other results re-render them, which is quicker than mounting new ones. */
export const ResultCards = memo(function ResultCards({ items, focus, onOpen }: ResultCardsProps) {
  const isBelowFirst = useBelowFirstRow(focus);
  return (
    <FocusGrid
      testID="tv-search-results"
      items={items}
      columns={SEARCH_COLUMNS}
      gap={SEARCH_LAYOUT.gridGap}
      entry={focus.cell("result", 0)}
      isBelowFirst={isBelowFirst}
      renderCell={(item, index) => (
        <ResultCard key={index} item={item} index={index} focus={focus} onOpen={onOpen} />
      )}
    />
  );
});
