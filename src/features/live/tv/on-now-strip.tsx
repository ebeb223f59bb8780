import { memo, useRef } from "react";
import { type LayoutChangeEvent, ScrollView, Text, View } from "react-native";
import type { OnNowChannel } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { focusReach } from "../../../tv/focus-reach";
import { FocusZone } from "../../../tv/focus-zone";
import { cardsShown } from "../../../tv/rail/card-window";
import { useMountedCards } from "../../../tv/rail/use-mounted-cards";
import { layoutDirection, nativeScrollX, scrollOrigin } from "../../../tv/reading-direction";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import type { LiveFocus } from "./create-live-focus";
import type { LiveScroll } from "./create-live-scroll";
import type { LiveLayout } from "./live-layout";
import { OnNowCell } from "./on-now-cell";

interface OnNowStripProps {
  channels: readonly OnNowChannel[];
  now: number;
  layout: LiveLayout;
  focus: LiveFocus;
  scroll: LiveScroll;
  /** The first channel has the platform's preferred focus. */
  preferred: boolean;
  time(iso: string): string;
  onPress(channelId: string): void;
}

/** What is on, channel by channel. */
export const OnNowStrip = memo(function OnNowStrip(props: OnNowStripProps) {
  const { channels, now, layout, focus, scroll, preferred, time, onPress } = props;
  const { c, width } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const scroller = useRef<ScrollView>(null);
  const viewport = useRef(width);
  const shownCol = useRef<number>(undefined);
  const { gap, focusPad, insetX } = layout;
  const step = layout.onNow.width + gap;
  const length = channels.length * step - gap;
  // The strip runs to the window's end, and doesn't cut off a focused cell at its start.
  const padding = Math.max(focusPad, focusReach(layout.onNow.width));

  const focusedCol = () => {
    const target = focus.state()?.focus;
    return target?.target === "onNowRow" ? target.index : undefined;
  };
  const { from, to, onColumn } = useMountedCards(channels, cardsShown(width, step), focusedCol);

  function show(col: number | undefined) {
    if (col === undefined) return;
    shownCol.current = col;
    const largest = Math.max(0, padding + length + insetX - viewport.current);
    const x = nativeScrollX(Math.min(col * step, largest), largest, layoutDirection(), scrollOrigin());
    scroller.current?.scrollTo({ x, animated: true });
  }

  function focused(col: number) {
    onColumn(col);
    show(col);
  }

  /** A cell may take focus before the strip's width is known. A covered screen reports a width of 0. */
  function resized({ nativeEvent }: LayoutChangeEvent) {
    const measured = nativeEvent.layout.width;
    if (measured === 0 || measured === viewport.current) return;
    viewport.current = measured;
    show(shownCol.current);
  }

  return (
    <View testID="tv-live-onnow" onLayout={scroll.onLayoutOf("onNow")}>
      <Text accessibilityRole="header" style={[type("tv_heading"), { color: c.ink }]}>
        {t("live.onNow")}
      </Text>
      {channels.length === 0 && (
        <View style={{ paddingTop: gap }}>
          <Text style={[type("tv_body"), { color: c.muted }]}>{t("live.noChannels")}</Text>
        </View>
      )}
      {channels.length > 0 && (
        <FocusZone style={{ marginStart: -padding, marginEnd: -insetX }}>
          <ScrollView
            {...CONTROLLED_SCROLLING}
            ref={scroller}
            horizontal
            showsHorizontalScrollIndicator={false}
            onLayout={resized}
            contentContainerStyle={{ paddingStart: padding, paddingEnd: insetX, paddingVertical: focusPad }}
          >
            <View
              style={{
                width: length,
                flexDirection: "row",
                gap,
                paddingStart: from * step,
              }}
            >
              {channels.slice(from, to).map((channel, at) => (
                <OnNowCell
                  key={channel.id}
                  channel={channel}
                  index={from + at}
                  preferred={preferred && from + at === 0}
                  onFocus={focused}
                  {...{ now, layout, focus, time, onPress }}
                />
              ))}
            </View>
          </ScrollView>
        </FocusZone>
      )}
    </View>
  );
});
