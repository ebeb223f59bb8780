import { StyleSheet, View } from "react-native";
import { clamp } from "vyx-common/models/values";
import { splitTimecodes } from "vyx-common/tv";
import { RING_REACH } from "../../tv/focus-look";
import { playerGeometry, TV_PLAYER_BOARD } from "../../tv/player-geometry";
import { tvScale } from "../../tv/tv-size";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { usePlayerState } from "../use-player-state";
import { shownAt } from "./seek-bar";
import { Timecode } from "./timecode";
import type { TvPlayerController } from "./tv-player-controller";

/** Steps finer than the eye can see: playback alone then seldom re-renders the bar. */
const STEPS_PER_PERCENT = 20;
/** How many digits wide a preview may be. */
const PREVIEW_DIGITS = 8;

function percentOf(sec: number, durationSec: number): number {
  const percent = durationSec > 0 ? 100 * clamp(sec / durationSec, 0, 1) : 0;
  return Math.round(percent * STEPS_PER_PERCENT) / STEPS_PER_PERCENT;
}

/** Where the thumb is in percent. */
export const thumbPercent = ({ seekBar, controls }: TvPlayerController): number =>
  percentOf(shownAt(seekBar(), controls()), controls().duration);

/** How much has been played, and on the focused scrubber the place that the viewer looks at. */
export function ScrubberBar({ player, focused }: { player: TvPlayerController; focused: boolean }) {
  const theme = useTheme();
  const played = usePlayerState(player, ({ controls }) =>
    percentOf(controls().position, controls().duration),
  );
  const { c } = theme;
  const { height, radius } = playerGeometry(theme).bar;
  return (
    <View
      testID="tv-player-bar"
      style={[styles.bar, { height, borderRadius: radius, backgroundColor: c.progressTrack }]}
    >
      <View
        style={{ width: `${played}%`, height: "100%", borderRadius: radius, backgroundColor: c.progressFill }}
      />
      {focused && <Thumb player={player} />}
    </View>
  );
}

function Thumb({ player }: { player: TvPlayerController }) {
  const theme = useTheme();
  const at = usePlayerState(player, thumbPercent);
  const previewSec = usePlayerState(player, ({ seekBar }) => seekBar().preview);
  const { bar, thumb } = playerGeometry(theme);
  const { size, lift } = thumb;
  // Clear of the scrubber's own ring.
  const ringTop = (TV_PLAYER_BOARD.timecode.line * tvScale(theme)) / 2 + RING_REACH;
  const width = PREVIEW_DIGITS * TV_PLAYER_BOARD.timecode.size * tvScale(theme);
  return (
    <View style={[styles.place, { start: `${at}%`, top: bar.height / 2, width, marginStart: -width / 2 }]}>
      <View
        testID="tv.TvPlayer.seekThumb"
        style={[
          styles.part,
          {
            top: -size / 2,
            start: (width - size) / 2,
            width: size,
            height: size,
            borderRadius: size / 2,
            backgroundColor: theme.c.onPlayer,
          },
        ]}
      />
      {previewSec !== null && (
        <View style={[styles.part, styles.preview, { bottom: ringTop + lift }]}>
          <Timecode
            testID="tv.TvPlayer.seekPreview"
            style={[styles.time, { backgroundColor: theme.c.raised }]}
          >
            {splitTimecodes(previewSec).current}
          </Timecode>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1 },
  place: { position: "absolute", height: 0 },
  part: { position: "absolute" },
  preview: { start: 0, end: 0, alignItems: "center" },
  time: { paddingHorizontal: tokens.space[2], borderRadius: tokens.radius.sm },
});
