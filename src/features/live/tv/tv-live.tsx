import { useCallback, useMemo, useState } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { zoneLabel } from "vyx-common/i18n";
import { detailAction } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { usePlay } from "../../../app/session/play-gate";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { useTvType } from "../../../tv/tv-type";
import { Skeleton } from "../../../ui/status/skeleton";
import { useOfflineIndicatorWidth } from "../../../ui/status/tv-offline-indicator";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TIME_ZONE } from "../format";
import { type LiveData, useLiveData } from "../use-live-data";
import { DayChips } from "./day-chips";
import { FeaturedChannel } from "./featured-channel";
import { GuideGrid } from "./guide-grid";
import { LiveButton } from "./live-button";
import type { LiveFocusTarget } from "./live-focus-target";
import { type LiveLayout, liveLayout } from "./live-layout";
import { OnNowStrip } from "./on-now-strip";
import { ProgrammeDetail } from "./programme-detail";
import { ReminderList } from "./reminder-list";
import { useAfterFrame } from "./use-after-frame";
import { useLatestCallback } from "./use-latest-callback";
import { useLiveFocus } from "./use-live-focus";
import { useLiveScroll } from "./use-live-scroll";

const LOADING_CELLS = 3;
const LOADING_ROWS = 4;

function Placeholders({ count, height, width }: { count: number; height: number; width: number | "100%" }) {
  return Array.from({ length: count }, (_, index) => (
    <Skeleton
      // biome-ignore lint/suspicious/noArrayIndexKey: a placeholder is its place.
      key={index}
      width={width}
      height={height}
      borderRadius={tokens.radius.lg}
      index={index}
    />
  ));
}

const LoadingChannels = ({ layout: { gap, onNow } }: { layout: LiveLayout }) => (
  <View testID="tv-live-loading" accessibilityState={{ busy: true }} style={[styles.row, { gap }]}>
    <Placeholders count={LOADING_CELLS} {...onNow} />
  </View>
);

const LoadingGuide = ({ layout: { rowGap, cell } }: { layout: LiveLayout }) => (
  <View testID="tv-live-guide-loading" accessibilityState={{ busy: true }} style={{ gap: rowGap }}>
    <Placeholders count={LOADING_ROWS} height={cell} width="100%" />
  </View>
);

/** The row of a channel without programmes that has focus, or had it last in the grid. */
interface EmptyRow {
  channelId: string;
  dayStart: string;
}

function useDetail(data: LiveData, emptyRow: EmptyRow | null) {
  const { t } = useI18n();
  const { rows, chip, selected, time, dayWord, stateWord } = data;
  const isShown = emptyRow !== null && emptyRow.dayStart === chip?.day.start;
  const empty = isShown && rows.find(({ channel }) => channel.id === emptyRow.channelId);
  if (empty && empty.blocks.length === 0) return { title: empty.channel.name, meta: t("live.watch") };
  if (!selected) return {};
  const { p, channel } = selected;
  const meta = t("live.detailMeta", {
    channel: channel.name,
    number: channel.number,
    day: dayWord(p.start),
    start: time(p.start),
    end: time(p.end),
  });
  return { title: p.name, meta: `${meta} · ${stateWord(p)}` };
}

const startOverTarget = (channelId: string) =>
  ({ name: "LivePlayer", params: { channelId, startOver: true } }) as const;

/** The television's live channels: what is on, and the guide by day. */
export function TvLive() {
  const theme = useTheme();
  const { c, width, height } = theme;
  const { t } = useI18n();
  const { type } = useTvType();
  const layout = useMemo(() => liveLayout({ width, height }), [width, height]);
  const data = useLiveData();
  const { guide, guideData, channels, featured, chips, chip, rows, now, reminded, toggles, time } = data;
  const isRead = guide.status === "ok";
  const isLoading = guide.status === "loading";
  const [hasFailed, setFailed] = useState(false);
  if (guide.status === "failed" && !hasFailed) setFailed(true);
  const isFirstLoad = isLoading && !hasFailed;
  const tryAgain = useTryAgain(data.retry);
  const guideFailed = hasFailed && !isRead;
  const onNow = featured?.onNow;
  const restart = onNow !== undefined && toggles.startOver && onNow.startOverAllowed;
  // Alone on the screen, the first of them would get focus, and an impatient OK would remove it.
  const reminders = toggles.reminders && !isFirstLoad ? data.reminders : null;

  const open = usePlay();
  const watch = useCallback(
    (channelId: string, startOver = false) =>
      open(startOver ? startOverTarget(channelId) : { name: "LivePlayer", params: { channelId } }),
    [open],
  );
  const watchChannel = useCallback((channelId: string) => watch(channelId), [watch]);

  const [emptyRow, setEmptyRow] = useState<EmptyRow | null>(null);
  const showDetail = useAfterFrame();
  const { page, track, scroll, showCell, showNow } = useLiveScroll(theme, layout, data);
  const { focus, preferredKey } = useLiveFocus({
    data,
    input: {
      watch: onNow !== undefined,
      startOver: restart,
      channels: channels.length,
      guideFailed,
      reminders: reminders?.length ?? 0,
    },
    onFocus(target: LiveFocusTarget) {
      scroll.show(target);
      const row = target.target === "guideBlock" ? rows[target.row] : undefined;
      if (target.target !== "guideBlock" || !row || !chip) return;
      const p = row.blocks[target.col]?.p;
      if (p) showCell(p);
      const empty = p ? null : { channelId: row.channel.id, dayStart: chip.day.start };
      showDetail(() => {
        if (p) data.setSelectedId(p.id);
        setEmptyRow(empty);
      });
    },
    onReturnToNow: showNow,
    onStartOver: (channelId) => watch(channelId, true),
  });

  const pressCell = useLatestCallback((rowIndex: number, col: number) => {
    const row = rows[rowIndex];
    if (!row) return;
    const channelId = row.channel.id;
    const p = row.blocks[col]?.p;
    if (!p) return watch(channelId);
    switch (detailAction(p, now, reminded.has(p.id), data.remindersOn, toggles.startOver).kind) {
      case "watch":
        return watch(channelId);
      case "catchup":
        return open({ name: "LivePlayer", params: { channelId, slotId: p.id } });
      case "remind":
        if (!data.busy) void data.toggleReminder(p);
    }
  });

  const detail = useDetail(data, emptyRow);
  const covered = useOfflineIndicatorWidth();
  const zone = guideData?.timeZone || TIME_ZONE;
  const shared = { layout, focus, time };
  return (
    <ScrollView
      {...CONTROLLED_SCROLLING}
      ref={page.ref}
      testID="tv-live"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => page.resized({ viewport: nativeEvent.layout.height })}
      onContentSizeChange={(_, content) => page.resized({ content })}
      style={{ backgroundColor: c.ground }}
      contentContainerStyle={{
        gap: layout.sectionGap,
        paddingVertical: layout.insetY,
        paddingHorizontal: layout.insetX,
      }}
    >
      <Text accessibilityRole="header" style={[type("tv_title"), { color: c.ink }]}>
        {t("live.title")}
      </Text>
      {isLoading && <LoadingChannels layout={layout} />}
      {featured && onNow && (
        <FeaturedChannel
          {...shared}
          channel={featured}
          onNow={onNow}
          now={now}
          restart={restart}
          preferred={preferredKey === "watch"}
          onWatch={watch}
        />
      )}
      {isRead && (
        <OnNowStrip
          {...shared}
          channels={channels}
          now={now}
          scroll={scroll}
          preferred={preferredKey === "onNowRow.0"}
          onPress={watchChannel}
        />
      )}
      <View testID="tv-live-guide-section" onLayout={scroll.onLayoutOf("guide")} style={{ gap: layout.gap }}>
        <View style={[styles.row, styles.apart, { gap: layout.gap, paddingEnd: covered }]}>
          <Text accessibilityRole="header" style={[type("tv_heading"), { color: c.ink }]}>
            {t("live.guide")}
          </Text>
          {guideData && (
            <Text style={[type("tv_label", 400), { color: c.muted }]}>
              {t("live.timesIn", { zone: zoneLabel(new Date(now), zone) })}
            </Text>
          )}
        </View>
        {isFirstLoad && <LoadingGuide layout={layout} />}
        {guideFailed && (
          <View testID="tv-live-guide-error" style={[styles.error, { gap: layout.gap }]}>
            <Text style={[type("tv_body"), { color: c.muted }]}>{t("live.guideError")}</Text>
            <LiveButton
              focus={focus}
              at={{ target: "guideRetry" }}
              preferred={preferredKey === "guideRetry"}
              {...tryAgain}
              // It keeps focus, which would go to the side navigation and open it.
              busy={isLoading && "spinner"}
            />
          </View>
        )}
        {isRead && (
          <>
            <DayChips
              chips={chips}
              chosen={chip?.key}
              timeZone={zone}
              gap={layout.gap}
              focus={focus}
              preferred={preferredKey?.startsWith("dayChip") === true}
              onChoose={data.setDayKey}
            />
            <ProgrammeDetail {...detail} error={data.notRemoved ? null : data.reminderError} />
            {chip && (
              <GuideGrid
                {...{ rows, now, reminded, layout, focus, scroll, track }}
                day={chip.day}
                onPress={pressCell}
              />
            )}
          </>
        )}
      </View>
      {reminders && (
        <ReminderList
          {...shared}
          reminders={reminders}
          notRemoved={data.notRemoved}
          error={data.reminderError}
          scroll={scroll}
          preferred={preferredKey === "reminderRemove.0"}
          dayWord={data.dayWord}
          onRemove={data.remove}
        />
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  apart: { alignItems: "baseline", justifyContent: "space-between" },
  error: { alignItems: "flex-start" },
});
