import { useIsFocused } from "@react-navigation/native";
import { useCallback, useMemo } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import type { NavTarget } from "vyx-common/models/navigation";
import { titleSynopsisNow } from "../../../app/content/reads";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { sideNavLayout, tabShift } from "../../../nav/side-nav-layout";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { TV_RAIL_PAD_TOP } from "../../../tv/rail/card-size";
import { TV_SCREENS } from "../../../tv/screens";
import { tvScale } from "../../../tv/tv-size";
import { useTvType } from "../../../tv/tv-type";
import { Skeleton } from "../../../ui/status/skeleton";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { useHomeData } from "../use-home-data";
import { useUnchanged } from "../use-unchanged";
import type { HeaderControls } from "./header-controls";
import { tvHomeSkeleton } from "./hero-layout";
import { slideHero } from "./hero-slides";
import { tvHomeLayout } from "./home-layout";
import { TvHomeHeader } from "./tv-home-header";
import { TvHomeRows } from "./tv-home-rows";
import { useHeroList } from "./use-hero-list";
import { useHeroSlides } from "./use-hero-slides";
import { type HomeFocus, type Precedence, useHomeFocus } from "./use-home-focus";
import { useLivePill } from "./use-live-pill";

function LoadingRow() {
  const { card, count } = tvHomeSkeleton(useTheme());
  return (
    <View testID="tv-home-loading" accessibilityState={{ busy: true }} style={styles.loading}>
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a placeholder is its place.
        <Skeleton key={index} {...card} borderRadius={tokens.radius.lg} index={index} />
      ))}
    </View>
  );
}

interface NoticeProps {
  testID: string;
  text: string;
  onRetry?: () => void;
  autoFocus?: boolean;
}

function Notice({ testID, text, onRetry, autoFocus }: NoticeProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const tryAgain = useTryAgain(onRetry);
  const { type } = useTvType();
  return (
    <View testID={testID} accessibilityRole={onRetry && "alert"} style={styles.notice}>
      <Text style={[type("tv_body"), { color: c.muted }]}>{text}</Text>
      {onRetry && (
        <TvButton
          autoFocus={autoFocus}
          target={TV_SCREENS.TvHome.target("retry")}
          {...tryAgain}
          lang={locale}
        />
      )}
    </View>
  );
}

const HEADER_TARGETS = ["livePill", "heroPlay", "heroMyList", "heroSecondary"] as const;

function useHeaderControls(
  home: HomeFocus,
  initial: string | undefined,
  precedence: Precedence,
): HeaderControls {
  const own = HEADER_TARGETS.some((target) => target === initial) ? precedence : undefined;
  return useMemo(() => {
    const control = (target: keyof HeaderControls) =>
      home.propsOf({ target }, target === initial ? own : undefined);
    return {
      livePill: control("livePill"),
      heroPlay: control("heroPlay"),
      heroMyList: control("heroMyList"),
      heroSecondary: control("heroSecondary"),
    };
  }, [home, initial, own]);
}

/** A card that has passed under the side navigation doesn't look out behind it. */
function SideNavEdge() {
  const theme = useTheme();
  const start = -tabShift("Home", sideNavLayout(theme));
  const width = tokens.space[2] * tvScale(theme);
  return (
    <View pointerEvents="none" style={[styles.edge, { start, width, backgroundColor: theme.c.ground }]} />
  );
}

/** The television's home: a header over rows that the remote moves through. */
export function TvHome() {
  const { c } = useTheme();
  const { t } = useI18n();
  const isFocused = useIsFocused();
  const data = useHomeData();
  const { shown, blocks, error, kids, setGenre, fetchScreen, fetchRow } = data;
  const { slides, index, slide } = useHeroSlides(data, isFocused);
  const pill = useLivePill(isFocused && !kids);

  const hasPill = pill !== null;
  const heroFirst = slides.length > 0;
  const layout = useUnchanged(
    useMemo(() => tvHomeLayout(blocks, { livePill: hasPill, heroFirst }), [blocks, hasPill, heroFirst]),
  );
  const { home, precedence } = useHomeFocus(layout, isFocused);
  const controls = useHeaderControls(home, layout.initial?.target, precedence);

  const hero = useMemo(
    () => (slide ? slideHero(slide, t, titleSynopsisNow(slide.card.id)) : layout.hero),
    [slide, t, layout.hero],
  );
  const modern = useUnchanged(
    slide && { logoUrl: slide.logo?.url, fade: slide.fade, count: slides.length, index },
  );
  const list = useHeroList(hero);

  const open = usePlay();
  const openFromHeader = useCallback(
    (target: NavTarget) => {
      home.guard.viewerActed();
      open(target);
    },
    [home, open],
  );
  const retry = useCallback(() => void fetchScreen(), [fetchScreen]);

  const { controller } = home;
  const hasPlay = hero?.primary !== undefined;
  const playZone = useMemo(
    () => (hasPlay ? [controller.targetOf({ target: "heroPlay" })] : undefined),
    [controller, hasPlay],
  );
  const pillZone = useMemo(() => [controller.targetOf({ target: "livePill" })], [controller]);

  const hasFailed = !shown && error;
  const isEmpty = shown !== undefined && layout.rows.length === 0 && !hero;
  return (
    <View style={styles.screen}>
      <ScrollView
        {...CONTROLLED_SCROLLING}
        ref={controller.pageRef}
        testID="tv-home"
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onLayout={({ nativeEvent }) => controller.pageViewport(nativeEvent.layout.height)}
        onContentSizeChange={(_, height) => controller.pageContent(height)}
        onScroll={({ nativeEvent }) => controller.pageScrolled(nativeEvent.contentOffset.y)}
        style={{ backgroundColor: c.ground }}
        contentContainerStyle={styles.page}
      >
        <TvHomeHeader
          hero={hero}
          modern={modern}
          pill={pill}
          loading={!shown && !error}
          controls={controls}
          playZone={playZone}
          pillZone={pillZone}
          myList={list.button}
          myListNotice={list.notice}
          onMyList={list.press}
          onNavigate={openFromHeader}
        />
        {isEmpty && <Notice testID="tv-home-empty" text={t("home.empty")} />}
        {hasFailed && (
          <Notice
            testID="tv-home-error"
            text={t("common.loadError")}
            onRetry={retry}
            autoFocus={precedence === "preferred"}
          />
        )}
        {!shown && !error && <LoadingRow />}
        {shown && (
          <TvHomeRows
            layout={layout}
            precedence={precedence}
            home={home}
            onOpen={open}
            onGenre={setGenre}
            onRetryRow={fetchRow}
            onRetryScreen={retry}
          />
        )}
      </ScrollView>
      <SideNavEdge />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  edge: { position: "absolute", top: 0, bottom: 0 },
  page: { gap: tokens.space[6], paddingBottom: tokens.space[16] },
  loading: {
    flexDirection: "row",
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[24],
    paddingTop: TV_RAIL_PAD_TOP,
  },
  notice: { alignItems: "flex-start", gap: tokens.space[6], padding: tokens.space[24] },
});
