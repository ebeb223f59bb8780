import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { HomeHero } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import type { LivePillModel } from "vyx-common/tv";
import type { FocusTarget } from "../../../tv/focus-target";
import { FocusZone } from "../../../tv/focus-zone";
import { useTvType } from "../../../tv/tv-type";
import { Skeleton } from "../../../ui/status/skeleton";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import type { HeaderControls } from "./header-controls";
import { TvHeroArt, TvModernHeroArt } from "./hero-art";
import { HeroButtons } from "./hero-buttons";
import { tvHeroLayout, tvHomeSkeleton } from "./hero-layout";
import type { HeroListButton } from "./hero-list";
import { tvModernHeroLayout } from "./hero-slides";
import { HeroTexts } from "./hero-texts";
import { LivePill } from "./live-pill";

export interface ModernHeader {
  logoUrl?: string;
  fade: number;
  count: number;
  /** The current slide. */
  index: number;
}

export interface HomeHeaderProps {
  hero?: HomeHero;
  modern?: ModernHeader;
  pill: LivePillModel | null;
  loading: boolean;
  controls: HeaderControls;
  playZone?: readonly FocusTarget[];
  pillZone?: readonly FocusTarget[];
  myList: HeroListButton | null;
  myListNotice?: string;
  onMyList(): void;
  onNavigate(target: NavTarget): void;
}

function Dots({ count, index }: Pick<ModernHeader, "count" | "index">) {
  const theme = useTheme();
  const { dot, dotActive, dotRadius, dotEnd, textBottom } = tvModernHeroLayout(theme);
  return (
    <View
      {...HIDDEN_FROM_READERS}
      testID="tv-home-hero-dots"
      style={[styles.dots, { end: dotEnd, bottom: textBottom, gap: dot }]}
    >
      {Array.from({ length: count }, (_, at) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place.
          key={at}
          style={{
            width: at === index ? dotActive : dot,
            height: dot,
            borderRadius: dotRadius,
            backgroundColor: at === index ? theme.c.ink : theme.c.faint,
          }}
        />
      ))}
    </View>
  );
}

function HeroSkeleton() {
  const theme = useTheme();
  const { hero } = tvHomeSkeleton(theme);
  return (
    <View testID="tv-home-hero-skeleton" style={{ gap: tvHeroLayout(theme).gap }}>
      <Skeleton {...hero.eyebrow} />
      <Skeleton {...hero.title} />
      {Array.from({ length: hero.lines }, (_, line) => (
        <Skeleton
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place.
          key={line}
          height={hero.line.height}
          width={hero.line.width * (line === hero.lines - 1 ? 0.6 : 1)}
        />
      ))}
    </View>
  );
}

/** How much room the header takes, and where its texts stand in it. */
function useHeaderBox({ hero, modern, pill, loading }: HomeHeaderProps) {
  const theme = useTheme();
  const layout = tvHeroLayout(theme);
  const pillBottom = pill ? layout.pillTop + layout.pillHeight : 0;
  if (modern) {
    const { art, railTop, textBottom, textWidth, logo } = tvModernHeroLayout(theme);
    const box = { height: railTop, paddingTop: pillBottom, paddingBottom: textBottom };
    return { box: { ...box, justifyContent: "flex-end" } as const, art, textWidth, logo, layout };
  }
  const { art, railTop, textTop, textWidth } = layout;
  const least = hero?.image || pill ? Math.max(art.height, railTop) : loading ? railTop : 0;
  return {
    box: { minHeight: least, paddingTop: hero || loading ? textTop : pillBottom },
    art,
    textWidth,
    layout,
  };
}

export const TvHomeHeader = memo(function TvHomeHeader(props: HomeHeaderProps) {
  const { hero, modern, pill, loading, controls, playZone, pillZone } = props;
  const { myList, myListNotice, onMyList, onNavigate } = props;
  const { c } = useTheme();
  const { type } = useTvType();
  const { box, art, textWidth, logo, layout } = useHeaderBox(props);
  const { livePill } = controls;
  return (
    <View testID="tv-home-top" style={[styles.header, box]}>
      {modern ? (
        <TvModernHeroArt url={hero?.image?.url} size={art} fade={modern.fade} />
      ) : (
        <TvHeroArt url={hero?.image?.url} size={art} />
      )}
      {pill && (
        <FocusZone
          testID="tv-home-live"
          destinations={pillZone}
          style={[
            styles.pill,
            { top: layout.pillTop, height: layout.pillHeight, paddingEnd: layout.pillEnd },
          ]}
        >
          <LivePill {...livePill} pill={pill} onPress={() => onNavigate(pill.target)} />
        </FocusZone>
      )}
      {hero && (
        <FocusZone testID="tv-home-header" destinations={playZone}>
          <View testID="tv-home-hero" style={{ width: textWidth, gap: layout.gap }}>
            <HeroTexts
              hero={hero}
              width={textWidth}
              modern={modern !== undefined}
              logo={logo && { ...logo, url: modern?.logoUrl }}
            />
            <HeroButtons
              hero={hero}
              modern={modern !== undefined}
              pillShown={pill !== null}
              controls={controls}
              gap={layout.gap}
              myList={myList}
              onMyList={onMyList}
              onNavigate={onNavigate}
            />
            <Text
              accessibilityLiveRegion="polite"
              testID={myListNotice && "tv-home-hero-notice"}
              style={[type("tv_label", 400), { color: c.muted }]}
            >
              {myListNotice}
            </Text>
          </View>
        </FocusZone>
      )}
      {!hero && loading && (
        <View testID="tv-home-hero-loading" style={{ width: textWidth }}>
          <HeroSkeleton />
        </View>
      )}
      {modern && modern.count > 1 && <Dots {...modern} />}
    </View>
  );
});

const styles = StyleSheet.create({
  header: { paddingStart: tokens.space[24] },
  pill: { position: "absolute", start: 0, end: 0, flexDirection: "row", justifyContent: "flex-end" },
  dots: { position: "absolute", flexDirection: "row" },
});
