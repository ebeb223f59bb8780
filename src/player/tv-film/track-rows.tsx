import { memo } from "react";
import { ScrollView, StyleSheet, type View } from "react-native";
import { chipText, type TrackMenu, type TrackMenuChip } from "vyx-common/tv";
import { useI18n } from "../../app/locale-provider";
import { ringGap } from "../../tv/focus-look";
import { FocusZone } from "../../tv/focus-zone";
import { playerGeometry, trackRowLayout } from "../../tv/player-geometry";
import { TV_SCREENS } from "../../tv/screens";
import { useTheme } from "../../ui/theme/theme";
import { TrackChipRow, TrackGroupSeparator } from "../../ui/tv/track-chip-row";
import type { TvPlayerController } from "./tv-player-controller";
import type { ControlFocus } from "./use-control-focus";

/** How many lines the track chips take, 0 without any. */
export function useTrackLines({ audio, text }: TrackMenu): 0 | 1 | 2 {
  const theme = useTheme();
  const { t } = useI18n();
  if (audio.length + text.length === 0) return 0;
  const group = (heading: string, row: readonly TrackMenuChip[]) => ({
    heading,
    chips: row.map((chip) => ({ ...chipText(chip, t), selected: chip.selected })),
  });
  const groups = [group(t("player.audio"), audio), group(t("player.subtitles"), text)];
  return trackRowLayout(playerGeometry(theme), groups).lines;
}

interface TrackRowsProps {
  player: TvPlayerController;
  menu: TrackMenu;
  focus: ControlFocus;
}

/** The audio and subtitles to choose from. */
export const TrackRows = memo(function TrackRows({ player, menu, focus }: TrackRowsProps) {
  const theme = useTheme();
  const { t, locale } = useI18n();
  const lines = useTrackLines(menu);
  if (lines === 0) return null;
  const { chip, groupGap, trackPadY } = playerGeometry(theme);
  const isOneLine = lines === 1;
  const shared = {
    sharesLine: isOneLine,
    lang: locale,
    t,
    targetFor: ({ target, index }: TrackMenuChip) => TV_SCREENS.TvPlayer.target(target, { index }),
    onPick: player.pick,
    // Every render detaches the ref and attaches it again, which isn't a change.
    chipRef: ({ key }: TrackMenuChip, control: View | null) => control && focus.ref(key)(control),
    onChipFocus: ({ key }: TrackMenuChip) => focus.focused(key),
    glass: true,
  };
  return (
    <FocusZone ref={focus.trackZone} remember={false} testID="tv-player-tracks">
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[
          isOneLine ? styles.line : styles.lines,
          { gap: ringGap(isOneLine ? groupGap : chip.gap), paddingVertical: trackPadY },
        ]}
      >
        <TrackChipRow {...shared} row={menu.audio} heading={t("player.audio")} />
        {isOneLine && menu.audio.length > 0 && menu.text.length > 0 && <TrackGroupSeparator />}
        <TrackChipRow {...shared} row={menu.text} heading={t("player.subtitles")} />
      </ScrollView>
    </FocusZone>
  );
});

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", flexGrow: 1 },
  lines: { flexDirection: "column", alignItems: "flex-start", flexGrow: 1 },
});
