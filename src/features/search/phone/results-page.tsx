import { memo, useMemo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { NavTarget } from "vyx-common/models/navigation";
import { countLine } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { EmptyState } from "../../../ui/status/empty-state";
import { ErrorState } from "../../../ui/status/error-state";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { UNSEEN } from "../../../ui/theme/accessibility";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { groupsOf } from "../app-rows";
import { ResultRow } from "./result-row";
import { type SearchProgress, type ShownResults, shownResults } from "./search-progress";
import { SectionHeader } from "./section-header";
import { SkeletonRows } from "./skeleton-rows";

/** For the previous results while the next ones load. */
export const STALE_OPACITY = 0.6;

function Count({ results, filters }: ShownResults) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { count, filters: on = "" } = countLine(results.total, filters, locale, t);
  return (
    <Text
      accessibilityLiveRegion="polite"
      accessibilityLabel={count + on}
      testID="search-count"
      style={[typeStyle(locale, "meta"), { color: c.muted }]}
    >
      {count}
      {on}
    </Text>
  );
}

interface ResultGroupsProps extends Pick<ShownResults, "results"> {
  onOpen(target: NavTarget): void;
}

const ResultGroups = memo(function ResultGroups({ results, onOpen }: ResultGroupsProps) {
  const { t } = useI18n();
  const groups = useMemo(() => groupsOf(results, t), [results, t]);
  return groups.map(({ kind, heading, rows }, group) => (
    <View key={kind} testID={`search-group-${kind}`}>
      <SectionHeader title={heading} />
      {rows.map((row, index) => {
        const isFirst = group === 0 && index === 0;
        return (
          <ResultRow
            key={row.id}
            row={row}
            testID={isFirst ? "search-result-first" : `search-result-${row.id}`}
            reasonID={isFirst ? "search-reason-first" : undefined}
            onOpen={onOpen}
          />
        );
      })}
    </View>
  ));
});

function NextPage({ nextPage, onMore }: Pick<SearchProgress, "nextPage"> & { onMore(): void }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const hasFailed = nextPage === "failed";
  const tryAgain = useTryAgain(onMore);
  return (
    <View style={styles.more}>
      {hasFailed && (
        <Text
          accessibilityLiveRegion="polite"
          testID="search-more-error"
          style={[typeStyle(locale, "meta"), { color: c.danger }]}
        >
          {t("search.error")}
        </Text>
      )}
      <Button
        variant="secondary"
        size="md"
        {...(hasFailed ? tryAgain : { label: t("search.more"), onPress: onMore })}
        busy={nextPage === "loading"}
        testID="search-more"
      />
    </View>
  );
}

interface ResultsPageProps {
  progress: SearchProgress;
  query: string;
  onOpen(target: NavTarget): void;
  onMore(): void;
  onRetry(): void;
  onReset(): void;
}

function Failure({ offline, onRetry }: { offline: boolean; onRetry(): void }) {
  const { t } = useI18n();
  const tryAgain = useTryAgain(onRetry);
  if (!offline) return <ErrorState testID="search-error" message={t("search.error")} onRetry={onRetry} />;
  return (
    <EmptyState
      testID="search-offline"
      message={t("search.offline")}
      action={{ ...tryAgain, testID: "search-retry" }}
    />
  );
}

export function ResultsPage({ progress, query, onOpen, onMore, onRetry, onReset }: ResultsPageProps) {
  const { t } = useI18n();
  if (progress.results.status === "error") {
    return <Failure offline={progress.results.offline} onRetry={onRetry} />;
  }
  const shown = shownResults(progress);
  if (!shown) return <SkeletonRows />;
  const { results } = shown;
  if (results.total === 0) {
    return (
      <EmptyState
        testID="search-empty"
        title={t("search.emptyTitle", { query: results.query || query })}
        message={t("search.emptyBody")}
        action={{ label: t("search.emptyReset"), onPress: onReset, testID: "search-empty-reset" }}
      />
    );
  }
  const isStale = progress.results.status === "loading";
  return (
    <View testID="search-results" style={[styles.results, isStale && styles.stale]}>
      <Text accessibilityRole="header" style={UNSEEN}>
        {t("search.results")}
      </Text>
      <Count {...shown} />
      <ResultGroups results={results} onOpen={onOpen} />
      {results.nextCursor !== undefined && <NextPage nextPage={progress.nextPage} onMore={onMore} />}
    </View>
  );
}

const styles = StyleSheet.create({
  results: { gap: tokens.space[2] },
  stale: { opacity: STALE_OPACITY },
  more: { alignItems: "center", gap: tokens.space[2], paddingVertical: tokens.space[4] },
});
