import { type Ref, useEffect, useImperativeHandle, useMemo, useRef } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import {
  dayWidth,
  type FirstBlocks,
  type GuideDay,
  type GuideRow,
  initialScrollX,
  lastChange,
  NOW_INSET,
  nowLineX,
  rowHasNoProgrammes,
  rulerMarks,
  viewportResized,
} from "vyx-common/models/live";
import type { Unsubscribe } from "vyx-common/models/ports";
import { useI18n } from "../../../app/locale-provider";
import { layoutDirection, nativeScrollX, scrollOrigin } from "../../../tv/reading-direction";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TIGHT, typeStyle } from "../../../ui/theme/type-style";
import { ChannelTile } from "./channel-tile";
import { GuideRowBlocks } from "./guide-row-blocks";
import { useNearBlocks } from "./use-near-blocks";
import { useRestingOffset } from "./use-resting-offset";

const { channelCell, block, rowGap, ruler, nowLine } = SIZES.live;
const ROW_STEP = block + rowGap;
const COLUMN_GAP = tokens.space[1];
/** No clock time on the ruler is wider. */
const MARK_WIDTH = 40;

const rowTop = (row: number) => ruler + row * ROW_STEP + rowGap;

export interface GuideGridHandle {
  scrollToNow(): void;
}

/** How far the page has been scrolled past the top of the grid, and how much of it shows. */
export interface GridOnPage {
  read(): { offset: number; size: number };
  onScroll(listener: () => void): Unsubscribe;
}

interface GuideGridProps {
  ref: Ref<GuideGridHandle>;
  rows: readonly GuideRow[];
  day: GuideDay;
  now: number;
  reminded: ReadonlySet<string>;
  firsts: FirstBlocks;
  selectedId: string | null;
  page: GridOnPage;
  time(iso: string): string;
  onSelect(programmeId: string): void;
  onPlay(channelId: string): void;
}

/** One day of all channels. The day begins at the edge at which reading does. */
export function GuideGrid(props: GuideGridProps) {
  const { ref, rows, day, now, reminded, firsts, selectedId, page, time, onSelect, onPlay } = props;
  const { c, width: windowWidth, gutter } = useTheme();
  const { locale, t } = useI18n();
  const caption = typeStyle(locale, "caption");
  const width = dayWidth(day);
  const height = rowTop(rows.length) - rowGap;

  const scroller = useRef<ScrollView>(null);
  const viewport = useRef(windowWidth - 2 * gutter - channelCell - COLUMN_GAP);
  const isReady = useRef(false);
  const along = (offset: number) =>
    nativeScrollX(offset, width - viewport.current, layoutDirection(), scrollOrigin());
  const scrollTo = (offset: number, animated: boolean) =>
    scroller.current?.scrollTo({ x: along(offset), animated });
  const open = () => scrollTo(initialScrollX(rows, day, now), false);

  useImperativeHandle(ref, () => ({
    scrollToNow() {
      const line = nowLineX(day, now);
      if (line !== null) scrollTo(Math.max(0, line - NOW_INSET), true);
    },
  }));

  const { drawn, follow } = useNearBlocks({
    page: page.read(),
    day: { offset: initialScrollX(rows, day, now), size: viewport.current },
    rowStep: ROW_STEP,
  });
  const [shownFrom, noteOffset] = useRestingOffset(initialScrollX(rows, day, now));
  useEffect(() => page.onScroll(() => follow({ page: page.read() })), [page, follow]);

  const near = rows.slice(drawn.rowFrom, drawn.rowTo).map((row, at) => ({ row, index: drawn.rowFrom + at }));
  const empty = near.filter(({ row }) => rowHasNoProgrammes(row));
  const marks = useMemo(() => rulerMarks(day), [day]);
  const isCut = (x: number) => x < shownFrom && shownFrom < x + MARK_WIDTH;
  const line = nowLineX(day, now);
  const { now: onNow, later, catchup } = firsts;
  const firstIds = useMemo(() => ({ now: onNow, later, catchup }), [onNow, later, catchup]);

  return (
    <View accessibilityLabel={t("live.guideRegion")} style={styles.grid}>
      <View style={{ width: channelCell, height }}>
        {near.map(({ row: { channel }, index }) => (
          <ChannelTile
            key={channel.id}
            channel={channel}
            testID={`guide-logo-${channel.id}`}
            style={{ position: "absolute", top: rowTop(index), width: channelCell, height: block }}
          />
        ))}
      </View>
      <View style={styles.day}>
        <ScrollView
          ref={scroller}
          horizontal
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={64}
          onScroll={({ nativeEvent }) => {
            // The way back from a platform's offset is the same as the way there.
            const offset = along(nativeEvent.contentOffset.x);
            follow({ day: { offset, size: viewport.current } });
            noteOffset(offset);
          }}
          onContentSizeChange={() => {
            if (isReady.current) return;
            isReady.current = true;
            open();
          }}
          onLayout={({ nativeEvent }) => {
            const seen = nativeEvent.layout.width;
            // Beneath another screen it has no size, and is to be found as it was left.
            if (seen === 0) return;
            const isResized = viewportResized(viewport.current, seen);
            viewport.current = seen;
            if (isResized && isReady.current) open();
          }}
        >
          <View style={{ width, height }}>
            {marks
              .filter(({ x }) => x >= drawn.from && x <= drawn.to && !isCut(x))
              .map(({ x, at }) => (
                <Text key={at} {...TIGHT} style={[caption, styles.mark, { start: x, color: c.muted }]}>
                  {time(at)}
                </Text>
              ))}
            {near.map(({ row, index }) => (
              <GuideRowBlocks
                key={row.channel.id}
                row={row}
                y={rowTop(index)}
                changedAt={lastChange(row.blocks, now)}
                selectedId={row.blocks.some(({ p }) => p.id === selectedId) ? selectedId : null}
                from={drawn.from}
                to={drawn.to}
                firsts={firstIds}
                {...{ shownFrom, reminded, time, onSelect }}
              />
            ))}
            {empty.map(({ row: { channel }, index }) => (
              <PressArea
                key={channel.id}
                accessibilityRole="button"
                accessibilityLabel={`${channel.name}, ${t("live.watch")}`}
                testID={`guide-channel-${channel.id}`}
                onPress={() => onPlay(channel.id)}
                style={[styles.band, { top: rowTop(index), width, backgroundColor: c.raised }]}
              />
            ))}
            {line !== null && (
              <View
                testID="guide-now-line"
                pointerEvents="none"
                style={[styles.now, { start: line, height: height - ruler, backgroundColor: c.ink }]}
              />
            )}
          </View>
        </ScrollView>
        {empty.map(({ row: { channel }, index }) => (
          <View
            key={channel.id}
            testID={`guide-channel-name-${channel.id}`}
            pointerEvents="none"
            importantForAccessibility="no-hide-descendants"
            style={[styles.name, { top: rowTop(index) }]}
          >
            <Text numberOfLines={1} style={[typeStyle(locale, "meta"), { color: c.ink }]}>
              {channel.name}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: "row", gap: COLUMN_GAP },
  day: { flex: 1 },
  mark: { position: "absolute", top: 0 },
  band: { position: "absolute", start: 0, height: block },
  now: { position: "absolute", top: ruler, width: nowLine },
  name: {
    position: "absolute",
    start: 0,
    end: 0,
    height: block,
    justifyContent: "center",
    paddingHorizontal: tokens.space[3],
  },
});
