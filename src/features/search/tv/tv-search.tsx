import { memo, useCallback, useDeferredValue, useLayoutEffect, useMemo, useState } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import type { Locale } from "vyx-common/brand";
import { plural, type Translate } from "vyx-common/i18n";
import { type BrowseTile, browseTiles, normaliseQuery, type SearchResults } from "vyx-common/models/search";
import { safeFrame } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useOfflineIndicatorWidth } from "../../../ui/status/tv-offline-indicator";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvTextField } from "../../../ui/tv/tv-text-field";
import { useBrowseScreen } from "../use-browse-screen";
import { GenreTiles } from "./genre-tiles";
import { ResultCards } from "./result-cards";
import { genreGrid, RESULT_SHAPE, SEARCH_LAYOUT } from "./search-geometry";
import { genreTiles, resultCards, SEARCH_COLUMNS } from "./search-grid";
import { type SearchPageFocus, useSearchFocus } from "./use-search-focus";
import { type TvSearchState, useTvSearch } from "./use-tv-search";

const FIELD_WIDTH = 1200;
const QUERY_LENGTH = 100;

const countOf = (results: SearchResults | undefined) =>
  results?.groups.reduce((count, { items }) => count + items.length, 0) ?? 0;

function statusText(
  { mode, status, results }: TvSearchState,
  query: string,
  locale: Locale,
  t: Translate,
): string | undefined {
  if (mode === "suggest") return t("tvSearch.keepTyping");
  if (status === "error") return t("search.error");
  if (status !== "ready" || !results) return undefined;
  return countOf(results) === 0
    ? t("search.emptyTitle", { query: normaliseQuery(query) })
    : plural("search.resultsCount", results.total, locale, t);
}

const Header = memo(function Header({ status }: { status: string | undefined }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  return (
    <View style={[styles.header, { paddingEnd: useOfflineIndicatorWidth() }]}>
      <Text
        accessibilityRole="header"
        testID="tv-search-title"
        style={[type("tv_title", 600), { color: c.ink }]}
      >
        {t("search.title")}
      </Text>
      {status !== undefined && (
        <Text
          accessibilityLiveRegion="polite"
          numberOfLines={2}
          testID="tv-search-status"
          style={[type("tv_label"), styles.status, { color: c.muted }]}
        >
          {status}
        </Text>
      )}
    </View>
  );
});

/** Tells how the grids lie, so that the focused row is shown whole. */
function useGridRows(focus: SearchPageFocus) {
  const theme = useTheme();
  const { columns, tile, gap } = genreGrid(theme);
  const cardPitch =
    tvCardSize(RESULT_SHAPE, theme).height + tvCardLabel(RESULT_SHAPE, theme).reserve + SEARCH_LAYOUT.gridGap;
  const tilePitch = tile.height + gap;
  useLayoutEffect(
    () =>
      focus.setRows({
        result: { columns: SEARCH_COLUMNS, pitch: cardPitch },
        genre: { columns, pitch: tilePitch },
      }),
    [focus, cardPitch, tilePitch, columns],
  );
}

interface PageBodyProps {
  results: SearchResults | undefined;
  /** Shown while nothing is searched for. */
  tiles: readonly BrowseTile[];
  focus: SearchPageFocus;
  onChoose(tile: BrowseTile): void;
}

const PageBody = memo(function PageBody({ results, tiles, focus, onChoose }: PageBodyProps) {
  const { t } = useI18n();
  const open = usePlay();
  const bottom = safeFrame(useTheme()).y;
  const cards = useMemo(() => results && resultCards(results, t), [results, t]);
  // On a device, a scroll view with nothing to focus may take focus itself.
  if ((cards ?? tiles).length === 0) return null;
  return (
    <ScrollView
      {...CONTROLLED_SCROLLING}
      ref={focus.scroller}
      showsVerticalScrollIndicator={false}
      style={styles.scroller}
      contentContainerStyle={[styles.content, { paddingBottom: bottom }]}
    >
      {cards && <ResultCards items={cards} focus={focus} onOpen={open} />}
      {!cards && <GenreTiles tiles={tiles} focus={focus} onChoose={onChoose} />}
    </ScrollView>
  );
});

const NO_TILES: readonly BrowseTile[] = [];

/** The television's search: a field over the results, or over the genres while it is empty. */
export function TvSearch() {
  const theme = useTheme();
  const { locale, t } = useI18n();
  const [text, setText] = useState("");
  // A typed letter shows at once. The rest of the page follows when there is time.
  const query = useDeferredValue(text);
  const [chosen, setChosen] = useState<string>();
  const [search, retry] = useTvSearch(query, query === chosen);
  const isReady = search.status === "ready" && query === text;
  const focus = useSearchFocus(isReady ? countOf(search.results) : 0);
  useGridRows(focus);

  const [browse] = useBrowseScreen("androidtv");
  const tiles = useMemo(() => genreTiles(browseTiles(browse)), [browse]);
  const choose = useCallback(
    (tile: BrowseTile) => {
      const name = tile.query ?? tile.label;
      focus.awaitResults();
      setChosen(name);
      setText(name);
    },
    [focus],
  );
  const tryAgain = useTryAgain(() => {
    // The button goes away with the failure.
    focus.awaitResults();
    retry();
  });

  // The field is preferred only at first: a viewer who returns from a title finds focus on its card.
  const [isEntered, setEntered] = useState(false);
  const { testID, ...preference } = TV_SCREENS.TvSearch.target("searchField");

  const { x, y } = safeFrame(theme);
  return (
    <View
      testID="tv-search"
      style={[styles.page, { backgroundColor: theme.c.ground, paddingHorizontal: x, paddingTop: y }]}
    >
      <Header status={statusText(search, query, locale, t)} />
      <View style={styles.field}>
        <TvTextField
          focusRef={focus.field}
          target={isEntered ? { testID } : { testID, ...preference }}
          onFocus={() => {
            setEntered(true);
            focus.fieldProps.onFocus();
          }}
          onBlur={focus.fieldProps.onBlur}
          label={t("search.fieldLabel")}
          placeholder={t("search.placeholder")}
          lang={locale}
          value={text}
          onChangeText={setText}
          onSubmitEditing={focus.keyboardClosed}
          returnKeyType="search"
          autoCorrect={false}
          autoCapitalize="none"
          maxLength={QUERY_LENGTH}
        />
      </View>
      {search.status === "error" && (
        <View style={styles.retry}>
          <TvButton
            target={TV_SCREENS.TvSearch.target("retry")}
            {...tryAgain}
            lang={locale}
            onFocus={focus.left}
          />
        </View>
      )}
      <PageBody
        results={search.results}
        tiles={search.mode === "start" ? tiles : NO_TILES}
        focus={focus}
        onChoose={choose}
      />
    </View>
  );
}

const { sectionGap, gridPad, gridPadX } = SEARCH_LAYOUT;

const styles = StyleSheet.create({
  page: { flex: 1 },
  header: { flexDirection: "row", alignItems: "baseline", gap: tokens.space[6], marginBottom: sectionGap },
  status: { flexShrink: 1, marginStart: "auto" },
  field: { maxWidth: FIELD_WIDTH },
  retry: { flexDirection: "row", marginTop: sectionGap },
  scroller: { flex: 1, marginTop: sectionGap, marginHorizontal: -gridPadX },
  content: { paddingTop: gridPad, paddingHorizontal: gridPadX },
});
