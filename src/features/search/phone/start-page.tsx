import { StyleSheet, View } from "react-native";
import type { AudienceScreen } from "vyx-common/models/content";
import type { NavTarget } from "vyx-common/models/navigation";
import { type BrowseTile, browseTiles, trendingHeading } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { ErrorState } from "../../../ui/status/error-state";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { browseRows, trendingRows } from "../app-rows";
import { IconButton } from "./icon-button";
import { RecentSection } from "./recent-section";
import { ResultRow } from "./result-row";
import { SearchTile } from "./search-tile";
import { SectionHeader } from "./section-header";
import { SkeletonRows } from "./skeleton-rows";
import type { RecentSearches } from "./use-recent-searches";
import type { Trending } from "./use-trending";

type Open = (target: NavTarget) => void;

interface TrendingSectionProps {
  trending: Trending;
  onRetry(): void;
  onOpen: Open;
}

function TrendingSection({ trending: { list, failed }, onRetry, onOpen }: TrendingSectionProps) {
  const { t } = useI18n();
  if (!list) {
    return failed ? (
      <ErrorState testID="search-trending-error" message={t("common.loadError")} onRetry={onRetry} />
    ) : (
      <SkeletonRows count={3} />
    );
  }
  if (list.items.length === 0) return null;
  return (
    <View testID="search-trending">
      <SectionHeader icon="trend" title={trendingHeading(t)} />
      {trendingRows(list, t).map((row) => (
        <ResultRow key={row.id} row={row} testID={`trending-row-${row.rank}`} onOpen={onOpen} />
      ))}
    </View>
  );
}

const TILE_GAP = tokens.space[2];

interface BrowseSectionProps {
  tiles: readonly BrowseTile[];
  onChoose(tile: BrowseTile): void;
}

function BrowseSection({ tiles, onChoose }: BrowseSectionProps) {
  const { t } = useI18n();
  const { width, gutter } = useTheme();
  const tileWidth = (width - 2 * gutter - TILE_GAP) / 2;
  return (
    <View>
      <SectionHeader title={t("search.browse")} />
      <View testID="search-browse" style={styles.tiles}>
        {tiles.map((tile) => (
          <SearchTile
            key={tile.id}
            tile={tile}
            width={tileWidth}
            height={Math.round((tileWidth * 9) / 16)}
            onPress={() => onChoose(tile)}
          />
        ))}
      </View>
    </View>
  );
}

interface BrowseListProps {
  tile: BrowseTile;
  onClose(): void;
  onOpen: Open;
}

/** The titles behind a tile. */
function BrowseList({ tile, onClose, onOpen }: BrowseListProps) {
  const { t } = useI18n();
  const close = (
    <IconButton
      icon="close"
      label={t("search.browseClose", { name: tile.label })}
      testID="search-browse-close"
      onPress={onClose}
    />
  );
  return (
    <View testID="search-browse-list">
      <SectionHeader title={tile.label} action={close} />
      {browseRows(tile, t).map((row) => (
        <ResultRow key={row.id} row={row} testID={`browse-row-${row.id}`} onOpen={onOpen} />
      ))}
    </View>
  );
}

export interface StartContent {
  recent: RecentSearches;
  trending: Trending;
  browse: AudienceScreen | undefined;
  /** Reloads the Top 10 and the tiles. */
  reload(): void;
}

interface StartPageProps {
  content: StartContent;
  /** The one that is open. */
  tile: BrowseTile | undefined;
  onTile(tile: BrowseTile | undefined): void;
  onQuery(query: string): void;
  onOpen: Open;
}

/** Shown until the viewer types something. */
export function StartPage({ content, tile, onTile, onQuery, onOpen }: StartPageProps) {
  if (tile) return <BrowseList tile={tile} onClose={() => onTile(undefined)} onOpen={onOpen} />;

  const { recent, trending, browse, reload } = content;
  const tiles = browseTiles(browse);
  const choose = (chosen: BrowseTile) =>
    chosen.query === undefined ? onTile(chosen) : onQuery(chosen.query);
  return (
    <View style={styles.sections}>
      <RecentSection recent={recent} onQuery={onQuery} />
      <TrendingSection trending={trending} onRetry={reload} onOpen={onOpen} />
      {tiles.length > 0 && <BrowseSection tiles={tiles} onChoose={choose} />}
    </View>
  );
}

const styles = StyleSheet.create({
  sections: { gap: tokens.space[6] },
  tiles: { flexDirection: "row", flexWrap: "wrap", gap: TILE_GAP },
});
