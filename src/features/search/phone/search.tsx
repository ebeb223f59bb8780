import { useCallback, useMemo, useRef, useState } from "react";
import { Keyboard, ScrollView, StyleSheet, Text, type TextInput, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { NavTarget } from "vyx-common/models/navigation";
import { type BrowseTile, NO_FILTERS, normaliseQuery, queryMode } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { useChromeInsets } from "../../../nav/use-chrome-insets";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { useBrowseScreen } from "../use-browse-screen";
import { FiltersSheet } from "./filters-sheet";
import { ResultsPage } from "./results-page";
import { SearchBar } from "./search-bar";
import { shownResults } from "./search-progress";
import { type StartContent, StartPage } from "./start-page";
import { SuggestionList } from "./suggestion-list";
import { useBackCloses } from "./use-back-closes";
import { useRecentSearches } from "./use-recent-searches";
import { useScrollPlace } from "./use-scroll-place";
import { useSearchProgress } from "./use-search-progress";
import { useTrending } from "./use-trending";

function useStartContent(isShown: boolean): StartContent {
  const recent = useRecentSearches(isShown);
  const [trending, reloadTrending] = useTrending();
  const [browse, reloadBrowse] = useBrowseScreen("android");
  const reload = () => {
    reloadTrending();
    reloadBrowse();
  };
  return { recent, trending, browse, reload };
}

/** The phone's search: suggestions from the first letter on, results from the third, and before that a start page. */
export function Search() {
  const { c, gutter } = useTheme();
  const { locale, t } = useI18n();
  const { top } = useSafeAreaInsets();
  const chrome = useChromeInsets();
  const play = usePlay();

  const [text, setText] = useState("");
  const [filters, setFilters] = useState(NO_FILTERS);
  const [isFiltering, setIsFiltering] = useState(false);
  const [tile, setTile] = useState<BrowseTile>();
  const [chosen, setChosen] = useState<string>();
  const mode = queryMode(text, text === chosen);
  const [progress, { more, retry }] = useSearchProgress(text, mode, filters);
  const content = useStartContent(mode === "start");
  const query = normaliseQuery(text);
  const scroll = useScrollPlace(mode === "start" && !tile, tile, query, filters);
  const closeTile = useCallback(() => setTile(undefined), []);
  useBackCloses(tile !== undefined, closeTile);

  const field = useRef<TextInput>(null);
  const change = useCallback((next: string) => {
    setText(next);
    if (queryMode(next) !== "start") setTile(undefined);
  }, []);
  const fillIn = useCallback(
    (next: string) => {
      setChosen(next);
      change(next);
      field.current?.focus();
    },
    [change],
  );
  const open = useCallback(
    (target: NavTarget) => {
      Keyboard.dismiss();
      play(target);
    },
    [play],
  );
  const reset = () => {
    setText("");
    setFilters(NO_FILTERS);
  };

  const pages = {
    start: () => <StartPage content={content} tile={tile} onTile={setTile} onQuery={fillIn} onOpen={open} />,
    suggest: () => <SuggestionList suggestions={progress.suggestions} onQuery={fillIn} />,
    results: () => (
      <ResultsPage
        progress={progress}
        query={query}
        onOpen={open}
        onMore={more}
        onRetry={retry}
        onReset={reset}
      />
    ),
  };
  const column = useMemo(() => ({ paddingHorizontal: gutter }), [gutter]);
  return (
    <View testID="screen-search" style={[styles.page, { backgroundColor: c.ground, paddingTop: top }]}>
      <View testID="search-screen" style={styles.page}>
        <View style={[styles.header, column]}>
          <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
            {t("search.title")}
          </Text>
          <SearchBar
            ref={field}
            text={text}
            onText={change}
            filters={filters}
            canFilter={mode === "results"}
            onFilters={() => {
              Keyboard.dismiss();
              setIsFiltering(true);
            }}
          />
        </View>
        <ScrollView
          {...scroll}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          contentContainerStyle={[styles.content, column, { paddingBottom: tokens.space[6] + chrome.bottom }]}
        >
          {pages[mode]()}
        </ScrollView>
      </View>
      <FiltersSheet
        visible={isFiltering}
        filters={filters}
        results={shownResults(progress)?.results}
        isSearching={progress.results.status === "loading"}
        onChange={setFilters}
        onClose={() => setIsFiltering(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  header: { gap: tokens.space[3], paddingTop: tokens.space[4], paddingBottom: tokens.space[3] },
  content: { flexGrow: 1 },
});
