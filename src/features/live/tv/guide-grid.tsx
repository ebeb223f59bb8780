import { memo, useLayoutEffect, useMemo } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { type GuideDay, type GuideRow, lastChange, rowHasNoProgrammes } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { focusReach } from "../../../tv/focus-reach";
import type { ScrollAxis } from "../../../tv/scroll-axis";
import { useTvType } from "../../../tv/tv-type";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { useTheme } from "../../../ui/theme/theme";
import { programmeTime } from "../format";
import { ChannelName } from "./channel-name";
import type { LiveFocus } from "./create-live-focus";
import type { LiveScroll } from "./create-live-scroll";
import { FocusCell } from "./focus-cell";
import { guideWidth, nowX, rowTop, rulerTicks } from "./grid-geometry";
import { GuideRowCells } from "./guide-row-cells";
import type { LiveLayout } from "./live-layout";
import { useGridWindow } from "./use-grid-window";

interface GuideGridProps {
  rows: readonly GuideRow[];
  day: GuideDay;
  now: number;
  reminded: ReadonlySet<string>;
  layout: LiveLayout;
  focus: LiveFocus;
  scroll: LiveScroll;
  track: ScrollAxis;
  onPress(row: number, col: number): void;
}

interface RulerProps extends Pick<GuideGridProps, "day" | "layout"> {
  from: number;
  to: number;
}

const Ruler = memo(function Ruler({ day, layout, from, to }: RulerProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { type } = useTvType();
  const ticks = useMemo(() => rulerTicks(day, layout), [day, layout]);
  return ticks
    .filter(({ x }) => x >= from && x <= to)
    .map(({ x, at }) => (
      <Text key={at} style={[type("tv_label", 400), styles.tick, { start: x, color: c.muted }]}>
        {programmeTime(at, locale)}
      </Text>
    ));
});

/** In place of programmes, for a channel that has none that day. */
function WholeDay({ row, index, ...grid }: { row: GuideRow; index: number } & GuideGridProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const { layout, focus, onPress } = grid;
  const { rowGap, cell, cellPad } = layout;
  return (
    <FocusCell
      focus={focus}
      at={{ target: "guideBlock", row: index, col: 0 }}
      label={`${row.channel.name}, ${t("live.watch")}`}
      onPress={() => onPress(index, 0)}
      grows={false}
      style={{
        position: "absolute",
        start: rowGap,
        end: rowGap,
        top: rowTop(index, layout),
        height: cell,
        backgroundColor: c.raised,
      }}
    >
      <View style={[styles.whole, { paddingHorizontal: cellPad }]}>
        <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
          {row.channel.name}
        </Text>
      </View>
    </FocusCell>
  );
}

/** A day of all channels. Time runs from left to right in every language. */
export const GuideGrid = memo(function GuideGrid(props: GuideGridProps) {
  const { rows, day, now, reminded, layout, focus, scroll, track, onPress } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const { offset, window } = useGridWindow(props);
  const { rowFrom, rowTo, from, to, shownFrom } = window;
  const { channelCell, rowGap, ruler, nowLine, cell } = layout;

  const near = rows.slice(rowFrom, rowTo).map((row, at) => ({ row, index: rowFrom + at }));
  const height = rowTop(rows.length, layout);
  const line = nowX(day, now, layout);
  // This render may have mounted its neighbours.
  useLayoutEffect(() => focus.relink());

  return (
    <View
      testID="tv-live-guide"
      accessibilityLabel={t("tvLive.guideRegion")}
      onLayout={scroll.onLayoutOf("grid")}
      style={[LEFT_TO_RIGHT, styles.grid, { gap: rowGap }]}
    >
      <View style={{ width: channelCell, height }}>
        {near.map(({ row, index }) => (
          <ChannelName
            key={row.channel.id}
            channel={row.channel}
            top={rowTop(index, layout)}
            layout={layout}
          />
        ))}
      </View>
      <View style={styles.day}>
        <ScrollView
          {...CONTROLLED_SCROLLING}
          key={day.start}
          ref={track.ref}
          horizontal
          showsHorizontalScrollIndicator={false}
          contentOffset={offset}
          onLayout={({ nativeEvent }) => track.resized({ viewport: nativeEvent.layout.width })}
          onContentSizeChange={(content) => track.resized({ content })}
          contentContainerStyle={{ paddingHorizontal: rowGap }}
        >
          <View style={{ width: guideWidth(day, layout), height: height + focusReach(cell) }}>
            <Ruler day={day} layout={layout} from={from} to={to} />
            {near.map(({ row, index }) => (
              <GuideRowCells
                key={row.channel.id}
                row={row}
                index={index}
                day={day}
                changedAt={lastChange(row.blocks, now)}
                {...{ reminded, layout, from, to, shownFrom, focus, onPress }}
              />
            ))}
            {line !== null && (
              <View
                testID="tv-live-now-line"
                pointerEvents="none"
                style={[
                  styles.now,
                  { start: line, top: ruler, width: nowLine, height: height - ruler, backgroundColor: c.ink },
                ]}
              />
            )}
          </View>
        </ScrollView>
        <View pointerEvents="box-none" style={StyleSheet.absoluteFill}>
          {near
            .filter(({ row }) => rowHasNoProgrammes(row))
            .map(({ row, index }) => (
              <WholeDay key={row.channel.id} {...props} row={row} index={index} />
            ))}
        </View>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  grid: { flexDirection: "row" },
  day: { flex: 1 },
  tick: { position: "absolute", top: 0 },
  now: { position: "absolute" },
  whole: { flex: 1, justifyContent: "center" },
});
