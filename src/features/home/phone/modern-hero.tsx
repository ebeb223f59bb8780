import { useMemo, useRef } from "react";
import { FlatList, Pressable, StyleSheet, Text, View } from "react-native";
import type { HeroSlide } from "vyx-common/models/content";
import { heroSlideText } from "vyx-common/models/home";
import { clamp } from "vyx-common/models/values";
import { useMyList } from "../../../app/local-first/local-first";
import { useI18n } from "../../../app/locale-provider";
import { HeroShades } from "../../../ui/cards/hero-shades";
import { Badge } from "../../../ui/controls/badge";
import { Button } from "../../../ui/controls/button";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { withAlpha } from "../../../ui/theme/colour";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { modernHeroHeight } from "./modern-hero-model";
import { Logo, SlideImage } from "./slide-picture";
import { useSlidePager } from "./use-slide-pager";

interface ModernHeroProps {
  slides: readonly HeroSlide[];
  /** Safe-area inset. */
  topInset: number;
  onPlay(slide: HeroSlide): void;
  onTitle(slide: HeroSlide): void;
}

/** The ground's opacity in the middle of the picture's foot, by the slide's own strength. */
const footOpacity = (fade: number) => 0.88 * clamp(fade, 0, 1) + 0.12;

function Dots({ count, index }: { count: number; index: number }) {
  const { c } = useTheme();
  const { dot, dotActive } = SIZES.modernHero;
  return (
    <View {...HIDDEN_FROM_READERS} testID="modern-hero-dots" style={styles.dots}>
      {Array.from({ length: count }, (_, at) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place.
          key={at}
          style={{
            width: at === index ? dotActive : dot,
            height: dot,
            borderRadius: dot / 2,
            backgroundColor: at === index ? c.ink : withAlpha(c.ink, 0.35),
          }}
        />
      ))}
    </View>
  );
}

function ListButton({ card }: Pick<HeroSlide, "card">) {
  const { t } = useI18n();
  const { on, toggle } = useMyList(card.id, card);
  return (
    <Button
      iconOnly
      variant="veil"
      icon={on ? "check" : "plus"}
      selected={on}
      label={t("title.myList")}
      accessibilityLabel={t(on ? "title.myListRemove" : "title.myListAdd", { name: card.name })}
      onPress={toggle}
      testID="modern-hero-list"
    />
  );
}

function SlideTexts({
  slide,
  onPlay,
  onTitle,
}: { slide: HeroSlide } & Pick<ModernHeroProps, "onPlay" | "onTitle">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { meta, badges } = useMemo(() => heroSlideText(slide, t), [slide, t]);
  return (
    <>
      {slide.badge && (
        <View testID="modern-hero-badge" style={[styles.badge, { backgroundColor: c.brandSoft }]}>
          <Text numberOfLines={1} style={[typeStyle(locale, "caption", 500), { color: c.brand }]}>
            {slide.badge}
          </Text>
        </View>
      )}
      <Pressable
        accessibilityRole="link"
        accessibilityLabel={slide.card.name}
        onPress={() => onTitle(slide)}
        testID="modern-hero-open"
        style={styles.open}
      >
        <Logo slide={slide} />
      </Pressable>
      <View style={styles.row}>
        {badges.map((badge) => (
          <Badge key={badge} variant="quality" label={badge} />
        ))}
        <Text numberOfLines={1} style={[typeStyle(locale, "meta"), styles.meta, { color: c.muted }]}>
          {meta}
        </Text>
      </View>
      <View style={styles.row}>
        <Button
          iconOnly
          variant="spotlight"
          icon="play"
          label={t("home.play")}
          onPress={() => onPlay(slide)}
          testID="modern-hero-play"
        />
        <ListButton card={slide.card} />
      </View>
    </>
  );
}

/** The carousel that opens the modern home, from edge to edge. */
export function ModernHero({ slides, topInset, onPlay, onTitle }: ModernHeroProps) {
  const { c, width, height: windowHeight } = useTheme();
  const height = modernHeroHeight(windowHeight, SIZES.modernHero);
  const pager = useRef<FlatList<HeroSlide>>(null);
  const { index, focusHandlers, scrollHandlers } = useSlidePager(pager, slides.length, width);
  const slide = slides[index];
  return (
    <View {...focusHandlers} testID="modern-hero" style={{ width, height, backgroundColor: c.ground }}>
      <FlatList
        ref={pager}
        {...scrollHandlers}
        testID="modern-hero-pager"
        // Whoever uses a keyboard turns the pages with it.
        focusable
        horizontal
        pagingEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        initialNumToRender={1}
        windowSize={3}
        data={slides}
        keyExtractor={({ card }, at) => `${card.id} ${at}`}
        getItemLayout={(_, at) => ({ length: width, offset: width * at, index: at })}
        renderItem={({ item, index: at }) => (
          <SlideImage slide={item} width={width} height={height} first={at === 0} />
        )}
        style={StyleSheet.absoluteFill}
      />
      {slide && (
        <>
          <HeroShades
            height={height}
            topInset={topInset}
            middle={{ at: 0.55, opacity: footOpacity(slide.fade) }}
          />
          <View pointerEvents="box-none" style={styles.texts}>
            <SlideTexts slide={slide} onPlay={onPlay} onTitle={onTitle} />
            {slides.length > 1 && <Dots count={slides.length} index={index} />}
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  texts: {
    position: "absolute",
    bottom: 0,
    start: 0,
    end: 0,
    gap: 10,
    paddingHorizontal: tokens.space[4],
    paddingBottom: tokens.space[3],
  },
  badge: {
    alignSelf: "flex-start",
    justifyContent: "center",
    minHeight: SIZES.badge,
    paddingHorizontal: tokens.space[2],
    borderRadius: tokens.radius.sm,
  },
  open: { alignSelf: "flex-start" },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  meta: { flexShrink: 1 },
  dots: { flexDirection: "row", gap: tokens.space[2], marginTop: tokens.space[2] },
});
