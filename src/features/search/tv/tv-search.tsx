import { useCallback, useDeferredValue, useLayoutEffect, useMemo, useState } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import type { Locale } from "vyx-common/brand";
import { plural, type Translate } from "vyx-common/i18n";
import { type BrowseTile, browseTiles, normaliseQuery } from "vyx-common/models/search";
import { safeFrame } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvTextField } from "../../../ui/tv/tv-text-field";
import { useBrowseScreen } from "../use-browse-screen";
import { GenreTiles } from "./genre-tiles";
import { ResultCards } from "./result-cards";
import { genreGrid, RESULT_SHAPE, SEARCH_LAYOUT } from "./search-geometry";
import { genreTiles, searchGrid } from "./search-grid";
import { SEARCH_COLUMNS } from "./search-moves";
import { type SearchPageFocus, useSearchFocus } from "./use-search-focus";
import { type TvSearchState, useTvSearch } from "./use-tv-search";

const FIELD_WIDTH = 1200;
const QUERY_LENGTH = 100;

function statusText(
  { mode, status, results }: TvSearchState,
  query: string,
  locale: Locale,
  t: Translate,
): string | undefined {
  if (mode === "suggest") return t("tvSearch.keepTyping");
  if (status === "error") return t("search.error");
  if (status !== "ready" || !results) return undefined;
  const isEmpty = results.groups.every(({ items }) => items.length === 0);
  return isEmpty
    ? t("search.emptyTitle", { query: normaliseQuery(query) })
    : plural("search.resultsCount", results.total, locale, t);
}

function Header({ status }: { status: string | undefined }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  return (
    <View style={styles.header}>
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
}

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

/** The television's search: a field over the results, or over the genres while it is empty. */
export function TvSearch() {
  const theme = useTheme();
  const { locale, t } = useI18n();
  const open = usePlay();
  const [query, setQuery] = useState("");
  const [search, retry] = useTvSearch(query);
  const { mode, status, results } = search;

  // Behind the letter that the viewer has typed.
  const shown = useDeferredValue(results);
  const grid = useMemo(() => shown && searchGrid(shown.query, shown, t), [shown, t]);
  const readyCount = status === "ready" && shown === results ? (grid?.items.length ?? 0) : 0;
  const focus = useSearchFocus(readyCount);
  useGridRows(focus);

  const [browse] = useBrowseScreen("androidtv");
  const tiles = useMemo(() => genreTiles(browseTiles(browse)), [browse]);
  const choose = useCallback(
    ({ query: genre, label }: BrowseTile) => {
      focus.awaitResults();
      setQuery(genre ?? label);
    },
    [focus],
  );
  const tryAgain = () => {
    // The button goes away with the failure.
    focus.awaitResults();
    retry();
  };

  const { x, y } = safeFrame(theme);
  return (
    <View
      testID="tv-search"
      style={[styles.page, { backgroundColor: theme.c.ground, paddingHorizontal: x, paddingTop: y }]}
    >
      <Header status={statusText(search, query, locale, t)} />
      <View style={styles.field}>
        <TvTextField
          {...focus.fieldProps}
          focusRef={focus.field}
          target={TV_SCREENS.TvSearch.target("searchField")}
          label={t("search.fieldLabel")}
          placeholder={t("search.placeholder")}
          lang={locale}
          value={query}
          onChangeText={setQuery}
          onSubmitEditing={focus.keyboardClosed}
          returnKeyType="search"
          autoCorrect={false}
          autoCapitalize="none"
          maxLength={QUERY_LENGTH}
        />
      </View>
      {status === "error" && (
        <View style={styles.retry}>
          <TvButton
            target={TV_SCREENS.TvSearch.target("retry")}
            label={t("common.retry")}
            lang={locale}
            onFocus={focus.left}
            onPress={tryAgain}
          />
        </View>
      )}
      <ScrollView
        ref={focus.scroller}
        showsVerticalScrollIndicator={false}
        style={styles.scroller}
        contentContainerStyle={[styles.content, { paddingBottom: y }]}
      >
        {grid && <ResultCards items={grid.items} focus={focus} onOpen={open} />}
        {mode === "start" && !grid && tiles.length > 0 && (
          <GenreTiles tiles={tiles} focus={focus} onChoose={choose} />
        )}
      </ScrollView>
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
