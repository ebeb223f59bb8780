/*
 * Shows the season tabs of a series and, beneath them, one of four views of the selected season: a
 * failure with a retry button, placeholders, a line saying it is empty, or the episode cards. The
 * card size is worked out once per theme at the top and handed down, so placeholders, cards and
 * the reserved height agree. Choosing, retrying, pressing and focus all go back to the parent
 * through callbacks, and the parent decides which season comes in next.
 */
import { memo, useMemo } from "react";
import { type LayoutChangeEvent, StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { RING_REACH } from "../../../tv/focus-look";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { nodeTarget } from "../../../tv/node-target";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useFocusAfter } from "../../../tv/use-focus-after";
import { Skeleton } from "../../../ui/status/skeleton";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import type { SeasonState } from "../title-store";
import { EpisodeCards } from "./episode-cards";
import { type EpisodeSize, episodeSize } from "./episode-size";
import { SeasonTabs } from "./season-tabs";
import type { TitleGeometry } from "./title-geometry";
import type { TvEpisodes, TvTitleLayout } from "./title-layout";
import { GroundFade } from "./title-pictures";

interface TitleSeasonsProps {
  seasons: TvTitleLayout["seasons"];
  /** The number of the season on show. */
  selected: number | undefined;
  season: SeasonState | undefined;
  episodes: TvEpisodes;
  geometry: TitleGeometry;
  nodes: FocusNodes;
  onChoose(season: number): void;
  onRetry(): void;
  onEpisode(index: number): void;
  onFocus(): void;
  onLayout(event: LayoutChangeEvent): void;
}

function LoadingCards({ size, gap }: { size: EpisodeSize; gap: number }) {
  const { width } = useTheme();
  // Rounds up so that the row reaches the far edge: a width of 1000 with cards of 220 and a gap of
  // 20 gives 4.17, hence 5 placeholders. The row's hidden overflow cuts off what sticks out.
  return Array.from({ length: Math.ceil(width / (size.width + gap)) }, (_, index) => (
    <Skeleton
      // biome-ignore lint/suspicious/noArrayIndexKey: a placeholder is its place.
      key={index}
      width={size.width}
      height={size.picture}
      borderRadius={tokens.radius.lg}
      index={index}
    />
  ));
}

/** The button goes away with the failure, and another tab that took its focus would show its own season. */
function SeasonRetry({ seasons, selected, nodes, onRetry }: TitleSeasonsProps) {
  const { locale } = useI18n();
  const tryAgain = useTryAgain(onRetry);
  // Tabs are keyed by their place in the list, not by season number: with seasons 1, 2 and 3 and
  // number 3 selected, the key is seasonTab.2.
  const shownTab = seasons.findIndex(({ number }) => number === selected);
  const noteFocus = useFocusAfter(nodeTarget(nodes, `seasonTab.${shownTab}`));
  return (
    <TvButton
      target={TV_SCREENS.TvTitle.target("retry")}
      {...tryAgain}
      lang={locale}
      onFocus={() => noteFocus(true)}
      onBlur={() => noteFocus(false)}
    />
  );
}

function Episodes(props: TitleSeasonsProps & { size: EpisodeSize }) {
  const { season, episodes, size, geometry, nodes, onEpisode } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const { gap } = geometry.episodes;
  // The top padding is the same RING_REACH that TitleSeasons adds to its minimum height. Change
  // one without the other and the reserved room no longer fits the content.
  const place = { gap, paddingHorizontal: geometry.startInset, paddingTop: RING_REACH };
  const text = [type("tv_body"), { color: c.muted }];

  // The order of these checks matters. A failure is told first, and the episode list is not
  // consulted until the season is ready.
  if (season?.status === "error") {
    return (
      <View testID="tv-title-season-error" accessibilityRole="alert" style={[styles.error, place]}>
        <Text style={text}>{t("title.seasonError")}</Text>
        <SeasonRetry {...props} />
      </View>
    );
  }
  // An undefined season, one with no state yet, counts as loading too. Past this point the status
  // can only be "ready", which is what lets the code below read season.season.
  if (season?.status !== "ready") {
    return (
      <View testID="tv-title-season-state" accessibilityState={{ busy: true }} style={[styles.row, place]}>
        <LoadingCards size={size} gap={gap} />
      </View>
    );
  }
  // Tested after the loading case, since a season still on its way may have no cards either and
  // would be called empty too early.
  if (episodes.cards.length === 0) {
    return (
      <View testID="tv-title-season-state" style={place}>
        <Text style={text}>{t("title.seasonEmpty")}</Text>
      </View>
    );
  }
  // The key remounts the cards when another season is shown, so nothing they hold, such as a
  // scroll position, carries over from the season before.
  return (
    <EpisodeCards
      key={season.season.season.number}
      season={season.season}
      episodes={episodes}
      size={size}
      geometry={geometry}
      nodes={nodes}
      onPress={onEpisode}
    />
  );
}

/** Keeps the tabs readable where the backdrop is bright. */
const SHADE = [
  [0, 0],
  [0.2, 0.6],
  [1, 0.6],
] as const;

/** The seasons of a series and the episodes of one. Its height is the same whatever it has to show. */
export const TitleSeasons = memo(function TitleSeasons(props: TitleSeasonsProps) {
  // The component is memoised: a parent that passes a new callback or object on each render would
  // make it render each time as well.
  const { seasons, selected, geometry, nodes, onChoose, onFocus, onLayout } = props;
  const theme = useTheme();
  const size = useMemo(() => episodeSize(theme), [theme]);
  const { top, gap } = geometry.episodes;
  return (
    <View testID="tv-title-episodes" onFocus={onFocus} onLayout={onLayout} style={{ marginTop: top, gap }}>
      <GroundFade stops={SHADE} down />
      <SeasonTabs
        seasons={seasons}
        selected={selected}
        geometry={geometry}
        nodes={nodes}
        onChoose={onChoose}
      />
      <View style={{ minHeight: RING_REACH + size.height }}>
        <Episodes {...props} size={size} />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: "row", overflow: "hidden" },
  error: { alignItems: "flex-start" },
});
