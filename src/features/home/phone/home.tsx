import "./sections";
import { useMemo, useState } from "react";
import { RefreshControl, ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { HeroSlide } from "vyx-common/models/content";
import { ageBandKey } from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { useLaunchDone } from "../../../app/startup";
import { useChromeInsets } from "../../../nav/use-chrome-insets";
import { RailSkeleton } from "../../../ui/cards/rail-skeleton";
import { EmptyState } from "../../../ui/status/empty-state";
import { ErrorState } from "../../../ui/status/error-state";
import { KidsBand } from "../../../ui/status/kids-band";
import { Skeleton } from "../../../ui/status/skeleton";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { type HomeData, useHomeData } from "../use-home-data";
import { useReleaseSlides } from "../use-release-slides";
import { BrandBar } from "./brand-bar";
import { ModernHero } from "./modern-hero";
import { Section, type SectionContext } from "./section";
import { useKidsHome } from "./use-kids-home";

/** Scrolled further than this, the floating top bar gets a ground. */
const SOLID_FROM = 4;

function useSectionContext({ setGenre, fetchRow }: HomeData): SectionContext {
  const open = usePlay();
  const { navigate } = useGateNavigation();
  return useMemo(
    () => ({
      navigate: open,
      pickGenre: setGenre,
      retryRow: (rowKey) => void fetchRow(rowKey),
      openGuide: () => navigate("Tabs", { screen: "Live" }),
    }),
    [open, navigate, setGenre, fetchRow],
  );
}

function LoadingHome() {
  const { locale } = useI18n();
  return (
    <View testID="home-loading" accessibilityState={{ busy: true }} style={styles.loading}>
      <Skeleton
        width="100%"
        height={SIZES.hero.minHeight}
        borderRadius={locale === "ar" ? tokens.radius.lg : tokens.radius.xl}
      />
      <RailSkeleton shape="landscape-240" />
      <RailSkeleton shape="portrait-128" />
    </View>
  );
}

function KidsFooter({ profile, policy }: Pick<HomeData, "profile" | "policy">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  if (!profile || !policy) return null;
  return (
    <Text testID="kids-footer" style={[typeStyle(locale, "meta"), styles.footer, { color: c.muted }]}>
      {t("kids.footer", { name: profile.name, band: t(ageBandKey(policy.ageBand)) })}
    </Text>
  );
}

function HomeSections({ data, slides }: { data: HomeData; slides: readonly HeroSlide[] }) {
  const { t } = useI18n();
  const { top } = useSafeAreaInsets();
  const ctx = useSectionContext(data);
  const { blocks, kids, setGenre } = data;
  const isModern = slides.length > 0;
  if (blocks.length === 0) return <EmptyState testID="home-empty" message={t("home.empty")} />;

  const open = (name: "Player" | "Title") => (slide: HeroSlide) =>
    ctx.navigate({ name, params: { titleId: slide.card.id } });
  const filterEmpty = blocks.find((block) => block.kind === "filter-empty");
  return (
    <>
      {isModern && (
        <ModernHero slides={slides} topInset={top} onPlay={open("Player")} onTitle={open("Title")} />
      )}
      {blocks
        .filter(({ kind }) => kind !== "filter-empty" && !(isModern && kind === "hero"))
        .map((block) => (
          <Section key={block.id} block={block} ctx={ctx} />
        ))}
      {filterEmpty && (
        <EmptyState
          testID="home-filter-empty"
          message={t("home.filterEmpty", { genre: filterEmpty.genre })}
          action={{ label: t("home.chipAll"), onPress: () => setGenre(null) }}
        />
      )}
      {kids && <KidsFooter {...data} />}
    </>
  );
}

/** The phone's home: one column of sections under the brand. */
export function Home() {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { top } = useSafeAreaInsets();
  const chrome = useChromeInsets();
  const launched = useLaunchDone();
  const data = useHomeData();
  const { shown, error, kids, policy, policyState, refreshing, onRefresh, fetchScreen } = data;
  const slides = useReleaseSlides(data, "android");
  const isModern = slides.length > 0;
  const [scrolled, setScrolled] = useState(false);
  useKidsHome(kids);

  function body() {
    if (!launched) return <LoadingHome />;
    if (shown) return <HomeSections data={data} slides={slides} />;
    return error ? <ErrorState testID="home-error" onRetry={() => void fetchScreen()} /> : <LoadingHome />;
  }

  const isArabic = locale === "ar";
  return (
    <View
      testID={isModern ? "home-modern" : "home-classic"}
      style={[styles.page, { backgroundColor: c.ground }]}
    >
      <BrandBar overlay={isModern} solid={isModern && scrolled} />
      {kids && (
        <View
          style={[
            styles.kids,
            { paddingTop: tokens.space[2] + (isModern ? top + SIZES.topBar.minHeight : 0) },
          ]}
        >
          <KidsBand policy={policy} failed={policyState.error !== undefined && !policy} />
        </View>
      )}
      <ScrollView
        testID="home-scroll"
        refreshControl={
          <RefreshControl
            refreshing={refreshing}
            onRefresh={() => void onRefresh()}
            tintColor={c.brand}
            colors={[c.brand]}
          />
        }
        // Rows can arrive above the one that the viewer looks at. Browsers keep it in place by themselves.
        maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
        scrollEventThrottle={32}
        onScroll={
          isModern ? ({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > SOLID_FROM) : undefined
        }
        contentContainerStyle={[
          styles.column,
          {
            gap: isArabic ? tokens.space[6] : 28,
            paddingBottom: (isArabic ? tokens.space[8] : tokens.space[6]) + chrome.bottom,
          },
        ]}
      >
        {body()}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  kids: { paddingHorizontal: tokens.space[4], paddingBottom: tokens.space[4] },
  column: { flexGrow: 1 },
  loading: { gap: tokens.space[6] },
  footer: { textAlign: "center", paddingHorizontal: tokens.space[4] },
});
