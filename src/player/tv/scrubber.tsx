import { type Ref, useCallback, useState } from "react";
import { Pressable, StyleSheet, Text, View } from "react-native";
import { controlsBusy, splitTimecodes } from "vyx-common/tv";
import { useT } from "../../app/locale-provider";
import { focusLinks } from "../../tv/focus-links";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusRing } from "../../tv/focus-ring";
import { useNoted } from "../../tv/noted";
import { tvTypeSize } from "../../tv/tv-type";
import { LEFT_TO_RIGHT } from "../../ui/left-to-right";
import { useTheme } from "../../ui/theme";
import { tokens } from "../../ui/tokens";
import { playerGeometry } from "./player-geometry";
import { ScrubberThumb } from "./scrubber-thumb";
import { shownAt } from "./seek-bar";
import type { TitlePlayer } from "./title-player";
import { usePlayerState } from "./use-player-state";

const percentOf = (sec: number, durationSec: number) =>
  durationSec > 0 ? 100 * Math.min(1, Math.max(0, sec / durationSec)) : 0;

interface ScrubberProps {
  ref: Ref<View>;
  player: TitlePlayer;
  target: FocusTargetProps;
  onFocus: () => void;
}

/** Where the viewer is in the title, and where they look for another place. */
export function Scrubber({ ref, player, target, onFocus }: ScrubberProps) {
  const theme = useTheme();
  const t = useT();
  const [view, setView] = useState<View | null>(null);
  const [focused, setFocused] = useState(false);
  const [attach, note] = useNoted(ref);
  const keep = useCallback(
    (next: View | null) => {
      attach(next);
      setView(next);
    },
    [attach],
  );
  const controls = usePlayerState(player, ({ playback }) => playback.state().controls);
  const bar = usePlayerState(player, ({ seekBar }) => seekBar());

  const { c } = theme;
  const { bar: track, timecode } = playerGeometry(theme);
  const { position, duration } = controls;
  const { current, duration: total } = splitTimecodes(position, duration > 0 ? duration : undefined);
  const preview = bar.preview === null ? undefined : splitTimecodes(bar.preview).current;
  const thumbAt = percentOf(shownAt(bar, controls), duration);
  const type = tvTypeSize("en", timecode.size, timecode.line, theme);
  const time = [type, styles.digits, { color: c.onPlayer }];
  return (
    <Pressable
      {...target}
      {...focusLinks({ left: view, right: view })}
      ref={keep}
      accessibilityRole="adjustable"
      accessibilityLabel={t("player.scrubber")}
      accessibilityValue={{ min: 0, max: 100, now: Math.round(thumbAt), text: preview ?? current }}
      accessibilityState={{ busy: controlsBusy(controls) }}
      onPress={player.pressScrubber}
      onFocus={() => {
        setFocused(true);
        note();
        onFocus();
      }}
      onBlur={() => {
        setFocused(false);
        player.leaveScrubber();
      }}
    >
      <View testID="tv-player-scrubber" style={[LEFT_TO_RIGHT, styles.row, { gap: timecode.gap }]}>
        <Text testID="tv-player-time" accessibilityLabel={`${t("player.elapsed")} ${current}`} style={time}>
          {current}
        </Text>
        <View
          testID="tv-player-bar"
          style={[
            styles.bar,
            { height: track.height, borderRadius: track.radius, backgroundColor: c.progressTrack },
          ]}
        >
          <View
            style={{
              width: `${percentOf(position, duration)}%`,
              height: "100%",
              borderRadius: track.radius,
              backgroundColor: c.progressFill,
            }}
          />
          {focused && <ScrubberThumb at={thumbAt} preview={preview} type={type} />}
        </View>
        {total && (
          <Text
            testID="tv-player-duration"
            accessibilityLabel={`${t("player.duration")} ${total}`}
            style={time}
          >
            {total}
          </Text>
        )}
      </View>
      <FocusRing focused={focused} radius={tokens.radius.md} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  bar: { flex: 1 },
  digits: { fontVariant: ["tabular-nums"] },
});
