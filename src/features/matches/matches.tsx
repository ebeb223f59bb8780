/*
 * Shows the tournament's matches for one day, under a title, the view switch, the day chips and a
 * note on the time zone. Its data and actions come from one useMatches call in Matches, which
 * hands the whole result to Body. Body chooses between the list, an error and a spinner, and List
 * draws the rows and opens the match that is pressed. Choosing a view or a day and pulling to
 * refresh go back to the same store, whose new state redraws the page.
 */
import { RefreshControl, ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { formatDayLong, zoneLabel } from "vyx-common/i18n";
import type { MatchItem } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { FocusRow } from "../../tv/focus-zone";
import { ErrorState } from "../../ui/status/error-state";
import { Spinner } from "../../ui/status/spinner";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";
import { TvFrame } from "../../ui/tv/tv-frame";
import { Row } from "./match-row";
import { DayChips, Segment } from "./matches-head";
import { pagePadding } from "./page-padding";
import { useMatches } from "./use-matches";

const { space } = tokens;
const SPINNER_SIZE = 48;

/**
 * Derived from the hook, so a field that changes there shows up here as a type error.
 */
type Shown = ReturnType<typeof useMatches>;

/**
 * Required makes the list certain, so Body has to check for it first. A day without matches still
 * has a list, and gets a sentence that depends on the view.
 */
function List({ list, view }: Required<Pick<Shown, "list" | "view">>) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { navigate } = useGateNavigation();
  const open = ({ matchId, titleId }: MatchItem) => navigate("Watch", { matchId, titleId });
  return (
    <FocusRow style={styles.list}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
        {formatDayLong(list.date, locale)}
      </Text>
      {list.matches.map((match) => (
        <Row key={match.matchId} match={match} onPress={() => open(match)} />
      ))}
      {list.matches.length === 0 && (
        <Text style={[typeStyle(locale, "body"), { color: c.muted }]}>
          {t(view === "results" ? "matches.noResults" : "matches.none")}
        </Text>
      )}
    </FocusRow>
  );
}

/**
 * The order of the checks matters. A list wins over a failure, so matches that are already there
 * stay on the screen when a later read fails, and the error appears just when there is nothing
 * else to show.
 */
function Body({ list, view, hasFailed, isLoading, retry }: Shown) {
  if (list) return <List list={list} view={view} />;
  if (hasFailed) return <ErrorState onRetry={() => void retry()} />;
  // With no list, no failure and nothing loading, a spinner would promise something that isn't
  // coming.
  if (!isLoading) return null;
  return (
    <View style={styles.waiting}>
      <Spinner size={SPINNER_SIZE} />
    </View>
  );
}

/** The fixtures and results of the tournament, a day at a time. */
export function Matches() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // Each call of useMatches makes a store of its own, so a second call further down would have its
  // own view and day. Pass this result on instead.
  const matches = useMatches();
  // Without a list, or with one that has no days, the day chips are left out, while the view
  // switch stays.
  const { list, view, isRefreshing } = matches;
  const padding = pagePadding(useSafeAreaInsets());
  const refresh = <RefreshControl refreshing={isRefreshing} onRefresh={() => void matches.refresh()} />;
  return (
    <TvFrame>
      <ScrollView style={styles.page} refreshControl={refresh} contentContainerStyle={[styles.body, padding]}>
        <View>
          <Text style={[typeStyle(locale, "label", 500), { color: c.brand }]}>
            {t("matches.tournament").toLocaleUpperCase(locale)}
          </Text>
          <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
            {t("matches.title")}
          </Text>
        </View>
        <Segment view={view} onChange={matches.showView} />
        {list && list.days.length > 0 && <DayChips list={list} onPick={matches.showDay} />}
        <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>
          {t("matches.note", { zone: zoneLabel() })}
        </Text>
        <Body {...matches} />
      </ScrollView>
    </TvFrame>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  body: { gap: space[4] },
  list: { gap: space[3] },
  waiting: { alignItems: "center", paddingTop: space[16] },
});
