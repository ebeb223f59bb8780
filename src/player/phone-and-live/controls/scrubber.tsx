import { useRef, useState } from "react";
import { type GestureResponderEvent, StyleSheet, Text, View } from "react-native";
import { type ChapterSegment, clock, SKIP_SEC } from "vyx-common/models/playback";
import { useI18n } from "../../../app/locale-provider";
import { useSideKeys } from "../../../platform/view/side-keys";
import { focusOutline } from "../../../ui/controls/press-area";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { scrubFraction, scrubTime, segmentAt, segmentFill } from "./scrub";

const { scrubHit, segment, segmentActive, segmentGap, thumb } = SIZES.player;
const { radius, space } = tokens;

const TIP_WIDTH = 96;

const STEPS = [{ name: "increment" }, { name: "decrement" }] as const;

interface ScrubberProps {
  segments: readonly ChapterSegment[];
  positionSec: number;
  durationSec: number;
  onSeek: (sec: number) => void;
  onDrag: (dragging: boolean) => void;
  locked?: boolean;
}

/** The title's time line: a touch looks for a place, and letting go seeks there. */
export function Scrubber(props: ScrubberProps) {
  const { segments, positionSec, durationSec, onSeek, onDrag, locked = false } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const [width, setWidth] = useState(0);
  const [dragSec, setDragSec] = useState<number | null>(null);
  const shownSec = dragSec ?? positionSec;
  const chapter = segmentAt(segments, shownSec)?.name ?? "";
  const thumbAt = `${100 * scrubFraction(shownSec, durationSec)}%` as const;

  // Letting go seeks to the time on show: the bar's length changes with the digits of the times beside it.
  const soughtSec = useRef(0);

  function drag({ nativeEvent }: GestureResponderEvent) {
    soughtSec.current = scrubTime(nativeEvent.locationX, width, durationSec);
    setDragSec(soughtSec.current);
  }

  function endDrag() {
    setDragSec(null);
    onDrag(false);
  }

  const step = (deltaSec: number) => {
    if (!locked) onSeek(positionSec + deltaSec);
  };
  const { isFocused, keyProps } = useSideKeys((key) => step(key === "right" ? SKIP_SEC : -SKIP_SEC));

  return (
    <View
      {...keyProps}
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel={t("player.scrubber")}
      accessibilityValue={{
        min: 0,
        max: Math.floor(durationSec),
        now: Math.floor(shownSec),
        text: t("player.scrubValue", { now: clock(shownSec), total: clock(durationSec), chapter }),
      }}
      accessibilityActions={STEPS}
      accessibilityState={{ disabled: locked, busy: locked }}
      onAccessibilityAction={({ nativeEvent }) =>
        step(nativeEvent.actionName === "increment" ? SKIP_SEC : -SKIP_SEC)
      }
      testID="player-scrubber"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => !locked}
      onMoveShouldSetResponder={() => !locked}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        onDrag(true);
        drag(event);
      }}
      onResponderMove={drag}
      onResponderRelease={() => {
        endDrag();
        onSeek(soughtSec.current);
      }}
      onResponderTerminate={endDrag}
      style={[LEFT_TO_RIGHT, styles.bar, isFocused && focusOutline(c.focus)]}
    >
      <View pointerEvents="none" style={styles.segments}>
        {segments.map((each) => (
          <View
            key={each.index}
            style={[
              styles.segment,
              {
                flexGrow: Math.max(1, each.endSec - each.startSec),
                height: dragSec === null ? segment : segmentActive,
                backgroundColor: c.progressTrack,
              },
            ]}
          >
            <View
              style={{
                width: `${100 * segmentFill(each, shownSec)}%`,
                height: "100%",
                backgroundColor: c.progressFill,
              }}
            />
          </View>
        ))}
      </View>
      <View pointerEvents="none" style={[styles.thumb, { start: thumbAt, backgroundColor: c.onPlayer }]} />
      {dragSec !== null && (
        <View
          pointerEvents="none"
          testID="player-scrub-tip"
          style={[styles.tip, { start: thumbAt, backgroundColor: c.raised }]}
        >
          <Text numberOfLines={1} style={[typeStyle(locale, "caption"), { color: c.ink }]}>
            {chapter && `${chapter} · `}
            <Text style={typeStyle("en", "timecode")}>{clock(dragSec)}</Text>
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1, justifyContent: "center", height: scrubHit, borderRadius: radius.md },
  segments: { flexDirection: "row", alignItems: "center", gap: segmentGap },
  segment: { flexBasis: 0, borderRadius: 2, overflow: "hidden" },
  thumb: {
    position: "absolute",
    top: (scrubHit - thumb) / 2,
    width: thumb,
    height: thumb,
    marginStart: -thumb / 2,
    borderRadius: thumb / 2,
  },
  tip: {
    position: "absolute",
    bottom: scrubHit,
    alignItems: "center",
    minWidth: TIP_WIDTH,
    marginStart: -TIP_WIDTH / 2,
    padding: space[1],
    borderRadius: radius.sm,
  },
});
