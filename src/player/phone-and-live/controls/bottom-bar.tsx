import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { ltrIsolate } from "vyx-common/i18n";
import {
  clock,
  type LiveDescriptor,
  type PlaybackDescriptor,
  remainingLabel,
  speedText,
} from "vyx-common/models/playback";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { requestFocus } from "../../../tv/focus-request";
import type { FocusTarget } from "../../../tv/focus-target";
import { FocusRow } from "../../../tv/focus-zone";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { usePlayerState } from "../../use-player-state";
import type { FullPlayerController } from "../full-player-controller";
import { isOnAir, type PlayingMedia } from "../playing-media";
import { barPadding } from "./bar-padding";
import { Ctrl } from "./ctrl";
import { Scrubber } from "./scrubber";

const { space } = tokens;

function TimeRow({ player }: { player: FullPlayerController }) {
  const { c } = useTheme();
  const { positionSec, durationSec, isBusy } = usePlayerState(player, (each) => each.view());
  const time = [typeStyle("en", "timecode"), { color: c.onPlayer }];
  return (
    <View style={[LEFT_TO_RIGHT, styles.row, styles.spaced]}>
      <Text testID="player-time" style={time}>
        {clock(positionSec)}
      </Text>
      <Scrubber
        segments={player.chapters()}
        positionSec={positionSec}
        durationSec={durationSec}
        locked={isBusy}
        onSeek={player.seekTo}
        onDrag={player.chrome.drag}
      />
      <Text style={time}>{remainingLabel(positionSec, durationSec)}</Text>
    </View>
  );
}

function TitleControls({ player, vod }: { player: FullPlayerController; vod: PlaybackDescriptor }) {
  const { locale, t } = useI18n();
  const speed = usePlayerState(player, (each) => each.speed());
  const textId = usePlayerState(player, (each) => each.tracks.choice().text);
  const next = usePlayerState(player, (each) => each.next());
  const subtitles = vod.tracks?.text ?? [];
  const openTracks = () => player.chrome.open("tracks");
  return (
    <View style={[LEFT_TO_RIGHT, styles.row, styles.controls]}>
      <Ctrl
        icon="gauge"
        label={t("player.speed")}
        // Among Arabic letters, the sign would go to the number's other side.
        text={`${t("player.speed")} ${locale === "ar" ? ltrIsolate(speedText(speed)) : speedText(speed)}`}
        onPress={openTracks}
        testID="player-speed"
      />
      <View style={styles.growing} />
      {subtitles.length > 0 && (
        <Ctrl
          icon="captions"
          label={t("player.subtitles")}
          text={subtitles.find(({ id }) => id === textId)?.label ?? t("player.subtitlesOff")}
          onPress={openTracks}
          testID="player-subtitles"
        />
      )}
      {next && (
        <Ctrl
          icon="skip-next"
          label={t("player.next")}
          text={t("player.next")}
          onPress={next.playNow}
          testID="player-next-episode"
        />
      )}
    </View>
  );
}

interface ChannelControlsProps {
  player: FullPlayerController;
  live: LiveDescriptor;
  playPause: FocusTarget;
}

function ChannelControls({ player, live, playPause }: ChannelControlsProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { startOver } = useToggles();
  const behindSec = usePlayerState(player, (each) => each.view().behindSec);
  const isAtEdge = usePlayerState(player, (each) => each.view().isAtEdge);
  const mayStartOver = usePlayerState(player, (each) => each.programme()?.startOverAllowed === true);
  const onAir = isOnAir({ live });
  const isBehind = onAir && !isAtEdge;
  const goLive = () => {
    // The button goes, and next to it a second press would start the programme over.
    if (player.goLive()) requestFocus(playPause);
  };
  return (
    <FocusRow style={[styles.row, styles.spaced, styles.controls, styles.channel]}>
      <View style={styles.growing}>
        {isBehind && (
          <Text testID="player-behind-live" style={[typeStyle(locale, "caption"), { color: c.onPlayer }]}>
            {t("player.behindLive", { time: clock(behindSec) })}
          </Text>
        )}
      </View>
      {onAir && startOver && mayStartOver && (
        <Ctrl
          icon="restart"
          label={t("player.startOver")}
          text={t("player.startOver")}
          onPress={player.startOver}
          testID="player-start-over"
        />
      )}
      {isBehind && (
        <Ctrl
          icon="skip-next"
          label={t("player.goLive")}
          text={t("player.goLive")}
          onPress={goLive}
          testID="player-go-live"
        />
      )}
    </FocusRow>
  );
}

interface BottomBarProps {
  player: FullPlayerController;
  media: PlayingMedia;
  playPause: FocusTarget;
  onHeight(height: number): void;
}

/** Where the viewer is, and what they can change about it. */
export function BottomBar({ player, media, playPause, onHeight }: BottomBarProps) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  return (
    <View
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[
        styles.bar,
        barPadding(insets),
        { paddingBottom: Math.max(insets.bottom, space[2]), backgroundColor: c.playerChrome },
      ]}
    >
      {media.vod ? (
        <>
          <TimeRow player={player} />
          <TitleControls player={player} vod={media.vod} />
        </>
      ) : (
        <ChannelControls player={player} live={media.live} playPause={playPause} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: "absolute", start: 0, end: 0, bottom: 0 },
  row: { flexDirection: "row", alignItems: "center" },
  /** What has no room in the line goes below, to the same end. */
  controls: { flexWrap: "wrap", justifyContent: "flex-end" },
  spaced: { gap: space[3] },
  channel: { minHeight: SIZES.player.ctrl },
  growing: { flex: 1 },
});
