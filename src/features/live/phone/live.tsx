import { useCallback, useEffect, useRef } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { zoneLabel } from "vyx-common/i18n";
import { dayLabel } from "vyx-common/models/live";
import { errorText } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { useChromeInsets } from "../../../nav/use-chrome-insets";
import { useReducedMotion } from "../../../platform/view/reduced-motion";
import { Button } from "../../../ui/controls/button";
import { FilterChip } from "../../../ui/controls/filter-chip";
import { Strip } from "../../../ui/controls/strip";
import { ErrorState } from "../../../ui/status/error-state";
import { Skeleton } from "../../../ui/status/skeleton";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { TIME_ZONE } from "../format";
import { type LiveData, useLiveData } from "../use-live-data";
import { DetailCard } from "./detail-card";
import { FeaturedCard } from "./featured-card";
import { GuideGrid, type GuideGridHandle } from "./guide-grid";
import { OnNowRow } from "./on-now-row";
import { Reminders } from "./reminders";
import { revealOffset } from "./reveal-offset";
import { usePageScroll } from "./use-page-scroll";

const { tile, ruler, block, rowGap } = SIZES.live;
const LOADING_ROWS = [0, 1, 2];
const LOADING_GUIDE = ruler + 4 * (block + rowGap);
const REVEAL_GAP = tokens.space[4];

interface PlayParams {
  channelId: string;
  slotId?: string;
  startOver?: true;
}

function useSectionTitle() {
  const { c } = useTheme();
  const { locale } = useI18n();
  return [typeStyle(locale, "heading"), { color: c.ink }];
}

function OnNow({ data, onPlay }: { data: LiveData; onPlay(channelId: string): void }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { channels, now, time } = data;
  return (
    <View testID="live-onnow" style={styles.list}>
      <Text accessibilityRole="header" style={useSectionTitle()}>
        {t("live.onNow")}
      </Text>
      {channels.length === 0 && (
        <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>{t("live.noChannels")}</Text>
      )}
      {channels.map((channel, index) => (
        <OnNowRow key={channel.id} first={index === 0} {...{ channel, now, time, onPlay }} />
      ))}
    </View>
  );
}

function DayChips({ data: { chips, chip, setDayKey }, timeZone }: { data: LiveData; timeZone: string }) {
  const { gutter } = useTheme();
  const { locale, t } = useI18n();
  return (
    <Strip
      selected={chips.findIndex(({ key }) => key === chip?.key)}
      inset={gutter}
      gap={tokens.space[2]}
      style={{ marginHorizontal: -gutter }}
    >
      {chips.map((each) => (
        <FilterChip
          key={each.key}
          label={dayLabel(each, locale, timeZone, t)}
          selected={each === chip}
          testID={`guide-day-${each.kind === "later" ? each.key : each.kind}`}
          onPress={() => setDayKey(each.key)}
        />
      ))}
    </Strip>
  );
}

/** Scrolls the page until all of the details show, once for every block that the viewer taps. */
function useReveal({ page }: ReturnType<typeof usePageScroll>, selectedId: string | null) {
  const screen = useRef<View>(null);
  const scroller = useRef<ScrollView>(null);
  const card = useRef<View>(null);
  const isTapped = useRef(false);
  const chrome = useChromeInsets();
  const isStill = useReducedMotion();

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another selection scrolls.
  useEffect(() => {
    if (!isTapped.current) return;
    isTapped.current = false;
    const frame = requestAnimationFrame(() => {
      card.current?.measureInWindow((_x, cardY, _width, cardH) => {
        screen.current?.measureInWindow((_left, boxY, _boxWidth, boxH) => {
          const y = revealOffset({
            ...{ cardY, cardH, boxY, boxH, pageY: page.offset, pageH: page.height },
            gap: REVEAL_GAP,
            covered: chrome.bottom,
          });
          if (y !== null) scroller.current?.scrollTo({ y, animated: !isStill });
        });
      });
    });
    return () => cancelAnimationFrame(frame);
  }, [selectedId]);

  const tapped = useCallback(() => {
    isTapped.current = true;
  }, []);
  return { screen, scroller, card, tapped };
}

/** The phone's live channels: what is on, the guide by day, and the viewer's reminders. */
export function Live() {
  const { c, gutter } = useTheme();
  const { locale, t } = useI18n();
  const { top } = useSafeAreaInsets();
  const chrome = useChromeInsets();
  const data = useLiveData();
  const { guide, guideData, featured, chips, chip, rows, now, toggles, time, setSelectedId } = data;
  const sectionTitle = useSectionTitle();

  const open = usePlay();
  const play = useCallback(
    (params: PlayParams) => open({ name: "LivePlayer", params: { ...params } }),
    [open],
  );
  const playChannel = useCallback((channelId: string) => play({ channelId }), [play]);

  const scroll = usePageScroll();
  const { screen, scroller, card, tapped } = useReveal(scroll, data.selectedId);
  const select = useCallback(
    (programmeId: string) => {
      tapped();
      setSelectedId(programmeId);
    },
    [tapped, setSelectedId],
  );

  const grid = useRef<GuideGridHandle>(null);
  function jumpToNow() {
    const today = chips.find(({ kind }) => kind === "today");
    if (today?.key === chip?.key) grid.current?.scrollToNow();
    else if (today) data.setDayKey(today.key);
  }

  const zone = guideData?.timeZone || TIME_ZONE;
  const onNow = featured?.onNow;
  const hasReminders = toggles.reminders && data.reminders !== null;
  return (
    <View
      ref={screen}
      collapsable={false}
      testID="screen-live"
      style={[styles.screen, { backgroundColor: c.ground }]}
    >
      <ScrollView
        ref={scroller}
        testID="live-screen"
        scrollEventThrottle={64}
        onScroll={scroll.onScroll}
        onLayout={scroll.onLayout}
        contentContainerStyle={{
          gap: tokens.space[6],
          paddingTop: top + tokens.space[4],
          paddingBottom: tokens.space[8] + chrome.bottom,
          paddingHorizontal: gutter,
        }}
      >
        <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
          {t("live.title")}
        </Text>
        {guide.status === "loading" && (
          <View accessibilityState={{ busy: true }} style={styles.list}>
            {LOADING_ROWS.map((index) => (
              <Skeleton
                key={index}
                index={index}
                width="100%"
                height={tile + tokens.space[4]}
                borderRadius={tokens.radius.md}
              />
            ))}
          </View>
        )}
        {featured && onNow && (
          <FeaturedCard
            channel={featured}
            onNow={onNow}
            now={now}
            startOverOn={toggles.startOver}
            time={time}
            onPlay={(channelId, startOver) => play({ channelId, ...(startOver && { startOver }) })}
          />
        )}
        {guide.status === "ok" && <OnNow data={data} onPlay={playChannel} />}

        <View testID="live-guide" onLayout={scroll.onSectionLayout} style={styles.section}>
          <View style={styles.header}>
            <Text accessibilityRole="header" style={sectionTitle}>
              {t("live.guide")}
            </Text>
            {chips.length > 0 && (
              <Button
                variant="ghost"
                size="sm"
                label={t("live.jumpToNow")}
                testID="guide-jump-now"
                onPress={jumpToNow}
              />
            )}
          </View>
          {guide.status === "loading" && (
            <Skeleton width="100%" height={LOADING_GUIDE} borderRadius={tokens.radius.md} />
          )}
          {guide.status === "failed" && (
            <ErrorState
              testID="guide-error"
              title={t("live.guideError")}
              message={errorText(t, guide.err)}
              onRetry={data.retry}
            />
          )}
          {guide.status === "ok" && (
            <>
              <DayChips data={data} timeZone={zone} />
              <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>
                {t("live.timesIn", { zone: zoneLabel(new Date(now), zone) })}
              </Text>
            </>
          )}
          {chip && (
            <View onLayout={scroll.onGridLayout}>
              <GuideGrid
                key={chip.day.start}
                ref={grid}
                rows={rows}
                day={chip.day}
                now={now}
                reminded={data.reminded}
                firsts={data.firsts}
                selectedId={data.selectedId}
                page={scroll.grid}
                time={time}
                onSelect={select}
                onPlay={playChannel}
              />
            </View>
          )}
          {data.selected && <DetailCard ref={card} selected={data.selected} data={data} onPlay={play} />}
        </View>
        {hasReminders && <Reminders {...data} />}
      </ScrollView>
      <View pointerEvents="none" style={[styles.statusBar, { height: top, backgroundColor: c.ground }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  statusBar: { position: "absolute", top: 0, start: 0, end: 0 },
  section: { gap: tokens.space[3] },
  list: { gap: tokens.space[2] },
  header: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
});
