import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { TextKey } from "vyx-common/brand";
import {
  type DescriptorTrack,
  type DescriptorTracks,
  QUALITIES,
  type Quality,
  SPEEDS,
  SUBTITLE_SIZES,
  type SubtitleSize,
  speedText,
} from "vyx-common/models/playback";
import { TRACK_ROLE_KEY } from "vyx-common/tv";
import { useT } from "../../../app/locale-provider";
import { tokens } from "../../../ui/theme/tokens";
import { usePlayerState } from "../../use-player-state";
import type { FullPlayerController } from "../full-player-controller";
import { OptionRow } from "./option-row";
import { Segmented } from "./segmented";
import { SheetHeading, SideSheet } from "./side-sheet";

/** Narrower columns would break the names of languages: they stand one above the other. */
const LEAST_COLUMN = 120;

const SIZE_KEYS: Readonly<Record<SubtitleSize, TextKey>> = {
  small: "player.sizeSmall",
  medium: "player.sizeMedium",
  large: "player.sizeLarge",
};

const QUALITY_KEYS: Readonly<Record<Quality, readonly [label: TextKey, sub: TextKey]>> = {
  auto: ["player.qualityAuto", "player.qualityAutoSub"],
  hd: ["player.qualityHd", "player.qualityHdSub"],
  saver: ["player.qualitySaver", "player.qualitySaverSub"],
};

interface TrackRowsProps {
  player: FullPlayerController;
  kind: "audio" | "text";
  tracks: readonly DescriptorTrack[];
}

function TrackRows({ player, kind, tracks }: TrackRowsProps) {
  const t = useT();
  const chosenId = usePlayerState(player, (each) => each.tracks.choice()[kind]);
  return tracks.map(({ id, label, role }) => (
    <OptionRow
      key={id}
      label={label}
      sub={role && t(TRACK_ROLE_KEY[role])}
      selected={id === chosenId}
      onPress={() => player.tracks.pick({ kind, id })}
      testID={`track-${id}`}
    />
  ));
}

function TrackColumns({ player, tracks }: { player: FullPlayerController; tracks?: DescriptorTracks }) {
  const t = useT();
  const isOff = usePlayerState(player, (each) => each.tracks.choice().text === null);
  const { audio = [], text = [] } = tracks ?? {};
  return (
    <View style={styles.columns}>
      {audio.length > 0 && (
        <View style={styles.column}>
          <SheetHeading>{t("player.audio")}</SheetHeading>
          <TrackRows player={player} kind="audio" tracks={audio} />
        </View>
      )}
      <View style={styles.column}>
        <SheetHeading>{t("player.subtitles")}</SheetHeading>
        <TrackRows player={player} kind="text" tracks={text} />
        <OptionRow
          label={t("player.subtitlesOff")}
          selected={isOff}
          onPress={() => player.tracks.pick({ kind: "text", id: null })}
          testID="track-text-off"
        />
      </View>
    </View>
  );
}

/** Audio, subtitles, quality and speed. */
export function TracksSheet({ player, tracks }: { player: FullPlayerController; tracks?: DescriptorTracks }) {
  const t = useT();
  const insets = useSafeAreaInsets();
  const subtitleSize = usePlayerState(player, (each) => each.subtitleSize());
  const quality = usePlayerState(player, (each) => each.quality());
  const speed = usePlayerState(player, (each) => each.speed());
  return (
    <SideSheet
      title={t("player.tracks")}
      onClose={player.chrome.closeSheet}
      closeTestID="tracks-done"
      testID="tracks-sheet"
      insets={insets}
    >
      <TrackColumns player={player} tracks={tracks} />
      <SheetHeading>{t("player.subtitleSize")}</SheetHeading>
      <Segmented
        label={t("player.subtitleSize")}
        options={SUBTITLE_SIZES.map((value) => ({ value, label: t(SIZE_KEYS[value]) }))}
        value={subtitleSize}
        onChange={player.setSubtitleSize}
        testID="subtitle-size"
      />
      <View>
        <SheetHeading>{t("player.quality")}</SheetHeading>
        {QUALITIES.map((value) => (
          <OptionRow
            key={value}
            label={t(QUALITY_KEYS[value][0])}
            sub={t(QUALITY_KEYS[value][1])}
            selected={value === quality}
            onPress={() => player.setQuality(value)}
            testID={`quality-${value}`}
          />
        ))}
      </View>
      <View>
        <SheetHeading>{t("player.speed")}</SheetHeading>
        {SPEEDS.map((value) => (
          <OptionRow
            key={value}
            label={value === 1 ? t("player.speedNormal") : speedText(value)}
            selected={value === speed}
            onPress={() => player.setSpeed(value)}
            testID={`speed-${value}`}
          />
        ))}
      </View>
    </SideSheet>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[4] },
  column: { flex: 1, minWidth: LEAST_COLUMN },
});
