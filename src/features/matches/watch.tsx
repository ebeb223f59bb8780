/*
 * Draws the page of one match: the way back, the picture or what stands in for it, and the panel.
 * Watch takes matchId from the route and keys MatchPage by it, so another match begins with fresh
 * state. MatchPage gets the match from useMatch and fills the player's place with the loading
 * state, the start time or the playback. The place stays mounted through these changes, because
 * focus is handed from one to the next inside it.
 */
import { StackActions, useRoute } from "@react-navigation/native";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { formatDayShort, formatTime } from "vyx-common/i18n";
import { playableTitle } from "vyx-common/models/matches";
import type { MatchItem } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { isTV } from "../../platform/device";
import { Icon } from "../../ui/controls/icon";
import { PressArea } from "../../ui/controls/press-area";
import { Spinner } from "../../ui/status/spinner";
import { stateStyles } from "../../ui/status/state-styles";
import { LEFT_TO_RIGHT } from "../../ui/theme/left-to-right";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";
import { TV_EDGE, TvFrame } from "../../ui/tv/tv-frame";
import { MatchPanel } from "./match-panel";
import { MatchPlayback, PlayerArea } from "./match-playback";
import { pagePadding } from "./page-padding";
import { InPlace, PlayerPlace } from "./player-place";
import { Stopped } from "./stopped";
import { useMatch } from "./use-match";

const { space } = tokens;
const SPINNER_SIZE = 48;
/** Leaves room on a television for the panel below the picture. */
const TV_PLAYER_WIDTH = 528;
/**
 * Height over width, the inverse of PlayerArea's aspectRatio: a width of 400 needs a height of
 * 225.
 */
const PICTURE_RATIO = 9 / 16;
const BACK_SIZE = tokens.size.targetMin;

/** All of the picture is in sight: where there is no height to spare, the way back stands beside it. */
function usePlayerWidth() {
  // The result answers two questions. A number is the picture's width and puts the way back beside
  // it; undefined means full width, with the way back above.
  const { width, height } = useTheme();
  const { top, left, right } = useSafeAreaInsets();
  if (isTV()) return TV_PLAYER_WIDTH;
  // The height left for the picture under the top inset and the bar.
  const below = height - top - BACK_SIZE;
  if (width * PICTURE_RATIO <= below) return undefined;
  // The first value is the width at which the picture fills the height; the second keeps room for
  // the button on both sides, as the picture is centred. On a screen of 800 by 400 without insets
  // the first is about 711. With a button of, say, 48 the second is 704, which wins and makes the
  // picture 396 high.
  return Math.min((height - top) / PICTURE_RATIO, width - 2 * (BACK_SIZE + Math.max(left, right)));
}

/** At the left in both languages. */
function TopBar({ isBeside }: { isBeside: boolean }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const navigation = useGateNavigation();
  const back = () => {
    // The page can be the first in its stack, and then there is nothing to go back to.
    if (navigation.canGoBack()) navigation.goBack();
    // Under another screen, the page would follow its match for good.
    else navigation.dispatch(StackActions.replace("Tabs", { screen: "Home" }));
  };
  const { top, left, right } = useSafeAreaInsets();
  // The larger side inset is also what usePlayerWidth subtracts, so the button fits into the room
  // left beside the picture.
  const edge = isTV() ? TV_EDGE : { x: Math.max(left, right), y: top };
  // The bar then lies across the player at full width, and box-none lets presses next to the
  // button through to it.
  const beside = { top: edge.y, paddingHorizontal: edge.x };
  return (
    <View pointerEvents="box-none" style={[LEFT_TO_RIGHT, styles.bar, isBeside && [styles.beside, beside]]}>
      <PressArea
        accessibilityRole="button"
        accessibilityLabel={t("nav.back")}
        onPress={back}
        testID="watch-back"
        style={styles.back}
      >
        <Icon name="back" color={c.ink} rtl={locale === "ar"} />
      </PressArea>
    </View>
  );
}

/**
 * Stands in for the stream while playableTitle gives nothing to play. It has no controls, so it
 * isn't wrapped in InPlace, which would claim the focus for it.
 */
function StartsAt({ match }: { match: MatchItem }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const day = formatDayShort(match.kickoff, locale);
  const time = formatTime(match.kickoff, locale);
  return (
    <PlayerArea>
      <Text style={[typeStyle(locale, "body_lg", 500), stateStyles.centred, { color: c.onPlayer }]}>
        {t("watch.startsAt", { day, time })}
      </Text>
    </PlayerArea>
  );
}

type LoadingProps = Omit<ReturnType<typeof useMatch>, "match">;

/**
 * A failure is asked for first because it outlasts the retry: Stopped stays mounted and shows
 * isLoading as its own spinner. The large one is for a first read.
 */
const Loading = ({ isLoading, hasFailed, retry }: LoadingProps) =>
  hasFailed ? (
    <InPlace>
      <Stopped title="common.loadError" action="common.retry" isRetrying={isLoading} onRetry={retry} />
    </InPlace>
  ) : (
    <Spinner size={SPINNER_SIZE} />
  );

function MatchPage({ matchId }: { matchId: string }) {
  const { match, ...loading } = useMatch(matchId);
  // The top inset is spent once, on the scroll content, which is why the panel's padding gets a
  // top of 0.
  const insets = useSafeAreaInsets();
  const playerWidth = usePlayerWidth();
  // Undefined both before the match has loaded and when it has nothing to play; match itself tells
  // the two apart.
  const titleId = match ? playableTitle(match) : undefined;
  // A finished match with nothing to play gets no player's place, so the bar and the panel are all
  // that remains.
  const hasOnlyResult = match?.status === "full-time" && !titleId;
  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={[styles.body, { paddingTop: isTV() ? TV_EDGE.y : insets.top }]}
    >
      <TopBar isBeside={playerWidth !== undefined} />
      {!hasOnlyResult && (
        <PlayerPlace
          style={
            match ? [styles.player, playerWidth !== undefined && { width: playerWidth }] : styles.waiting
          }
        >
          {!match && <Loading {...loading} />}
          {match && (titleId ? <MatchPlayback titleId={titleId} /> : <StartsAt match={match} />)}
        </PlayerPlace>
      )}
      {match && (
        <View style={pagePadding({ ...insets, top: 0 })}>
          <MatchPanel match={match} />
        </View>
      )}
    </ScrollView>
  );
}

/** One match: its stream, its score and where it is played. */
export function Watch() {
  // The cast checks nothing at run time, so whoever navigates here has to pass a matchId, as the
  // list of matches does.
  const { matchId } = useRoute().params as { matchId: string };
  return (
    <TvFrame>
      <MatchPage key={matchId} matchId={matchId} />
    </TvFrame>
  );
}

/**
 * The body grows to at least the height of the scroll view, which gives waiting something to fill,
 * so that the spinner stands in the middle.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  body: { flexGrow: 1 },
  bar: { flexDirection: "row", paddingHorizontal: space[1] },
  /** As wide as the page: a device mirrors the place of a narrower one. */
  beside: { position: "absolute", zIndex: 1, width: "100%" },
  back: {
    alignItems: "center",
    justifyContent: "center",
    width: BACK_SIZE,
    height: BACK_SIZE,
  },
  player: { width: "100%", alignSelf: "center", backgroundColor: "black" },
  waiting: { flex: 1, alignItems: "center", justifyContent: "center", gap: space[4], padding: space[6] },
});
