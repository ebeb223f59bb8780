import { memo, useCallback, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { TextKey } from "vyx-common/brand";
import { controlsBusy, splitTimecodes } from "vyx-common/tv";
import { useT } from "../../app/locale-provider";
import { focusLinks } from "../../tv/focus-links";
import { FocusPressable } from "../../tv/focus-pressable";
import { FocusRing } from "../../tv/focus-ring";
import { playerGeometry } from "../../tv/player-geometry";
import { TV_SCREENS } from "../../tv/screens";
import { LEFT_TO_RIGHT } from "../../ui/theme/left-to-right";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { usePlayerState } from "../use-player-state";
import { ScrubberBar, thumbPercent } from "./scrubber-bar";
import { Timecode } from "./timecode";
import type { TvPlayerController } from "./tv-player-controller";
import type { ControlFocus } from "./use-control-focus";

const timeOf = ({ controls }: TvPlayerController) => splitTimecodes(controls().position).current;

function durationOf({ controls }: TvPlayerController) {
  const { duration } = controls();
  return duration > 0 ? splitTimecodes(duration).current : undefined;
}

function previewOf({ seekBar }: TvPlayerController) {
  const { preview } = seekBar();
  return preview === null ? undefined : splitTimecodes(preview).current;
}

interface LabelledTimeProps {
  player: TvPlayerController;
  testID: string;
  label: TextKey;
  timeOf: (player: TvPlayerController) => string | undefined;
}

/** Re-renders every second, and nothing around it does. */
const LabelledTime = memo(function LabelledTime({ player, testID, label, timeOf }: LabelledTimeProps) {
  const t = useT();
  const time = usePlayerState(player, timeOf);
  return (
    time && (
      <Timecode testID={testID} accessibilityLabel={`${t(label)} ${time}`}>
        {time}
      </Timecode>
    )
  );
});

const Row = memo(function Row({ player, focused }: { player: TvPlayerController; focused: boolean }) {
  const { gap } = playerGeometry(useTheme()).timecode;
  return (
    <View testID="tv-player-scrubber" style={[LEFT_TO_RIGHT, styles.row, { gap }]}>
      <LabelledTime player={player} testID="tv-player-time" label="player.elapsed" timeOf={timeOf} />
      <ScrubberBar player={player} focused={focused} />
      <LabelledTime player={player} testID="tv-player-duration" label="player.duration" timeOf={durationOf} />
    </View>
  );
});

interface ScrubberProps {
  player: TvPlayerController;
  focus: ControlFocus;
}

/** Where the viewer is in the title, and where they look for another place. */
export const Scrubber = memo(function Scrubber({ player, focus }: ScrubberProps) {
  const t = useT();
  const pad = playerGeometry(useTheme()).bar.height;
  const [view, setView] = useState<View | null>(null);
  const [focused, setFocused] = useState(false);
  const attach = focus.ref("scrubber");
  const keep = useCallback(
    (next: View | null) => {
      attach(next);
      setView(next);
    },
    [attach],
  );
  const text = usePlayerState(player, (each) => previewOf(each) ?? timeOf(each));
  const percent = usePlayerState(player, (each) => Math.round(thumbPercent(each)));
  const isBusy = usePlayerState(player, ({ controls }) => controlsBusy(controls()));
  return (
    <FocusPressable
      {...TV_SCREENS.TvPlayer.target("scrubber")}
      {...focusLinks({ left: view, right: view })}
      ref={keep}
      accessibilityRole="adjustable"
      accessibilityLabel={t("player.scrubber")}
      accessibilityValue={{ min: 0, max: 100, now: percent, text }}
      accessibilityState={{ busy: isBusy }}
      onPress={player.pressScrubber}
      onFocus={() => {
        setFocused(true);
        focus.focused("scrubber");
      }}
      onBlur={() => {
        setFocused(false);
        player.leaveScrubber();
      }}
      // The ring keeps clear of the times, which stay in line with what is under them.
      style={{ paddingHorizontal: pad, marginHorizontal: -pad }}
    >
      <Row player={player} focused={focused} />
      <FocusRing focused={focused} radius={tokens.radius.md} />
    </FocusPressable>
  );
});

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
