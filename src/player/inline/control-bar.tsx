import { StyleSheet, Text, View } from "react-native";
import type { Locale } from "vyx-common/brand";
import { ltrIsolate } from "vyx-common/i18n";
import { clock } from "vyx-common/models/playback";
import { useT } from "../../app/locale-provider";
import { Icon, type IconName } from "../../ui/controls/icon";
import { PressArea } from "../../ui/controls/press-area";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { fontFor } from "../../ui/theme/type-style";
import type { InlinePlayerController, InlinePlayerView } from "./inline-player-controller";

const { inline } = SIZES.player;
const { radius, space } = tokens;
const TRACK = "rgba(255, 255, 255, 0.2)";

interface BarButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

function BarButton({ icon, label, onPress }: BarButtonProps) {
  const { c } = useTheme();
  return (
    <PressArea accessibilityRole="button" accessibilityLabel={label} onPress={onPress} style={styles.button}>
      <Icon name={icon} color={c.onPlayer} />
    </PressArea>
  );
}

export function MuteButton({ player, isMuted }: { player: InlinePlayerController; isMuted: boolean }) {
  const t = useT();
  return (
    <BarButton
      icon={isMuted ? "muted" : "volume"}
      label={t(isMuted ? "player.unmute" : "player.mute")}
      onPress={player.toggleMute}
    />
  );
}

interface CommentaryProps {
  language: Locale;
  isChosen: boolean;
  onPress: () => void;
}

function Commentary({ language, isChosen, onPress }: CommentaryProps) {
  const { c } = useTheme();
  const t = useT();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={t(language === "ar" ? "watch.commentaryAr" : "watch.commentaryEn")}
      accessibilityState={{ selected: isChosen }}
      onPress={onPress}
      ringColor={isChosen ? c.ink : undefined}
      style={[styles.button, isChosen && { backgroundColor: c.brand }]}
    >
      <Text style={[styles.text, { color: isChosen ? c.onBrand : c.onPlayer }]}>
        {language.toUpperCase()}
      </Text>
    </PressArea>
  );
}

interface ControlBarProps {
  player: InlinePlayerController;
  view: InlinePlayerView;
}

/** Lies over the foot of the picture. */
export function ControlBar({ player, view }: ControlBarProps) {
  const { c } = useTheme();
  const t = useT();
  const { isPlaying, isMuted, time, languages, commentary } = view;
  return (
    <View style={[styles.bar, { backgroundColor: c.scrimStrong }]}>
      {time && (
        <View style={styles.track}>
          <View
            style={{
              width: `${Math.min(100, (time.positionSec / time.durationSec) * 100)}%`,
              height: inline.scrub,
              backgroundColor: c.brand,
            }}
          />
        </View>
      )}
      <View style={styles.row}>
        <BarButton
          icon={isPlaying ? "pause" : "play"}
          label={t(isPlaying ? "player.pause" : "player.play")}
          onPress={player.togglePlay}
        />
        <MuteButton player={player} isMuted={isMuted} />
        {time && (
          <Text style={[styles.text, { color: c.onPlayer }]}>
            {ltrIsolate(`${clock(time.positionSec)} / ${clock(time.durationSec)}`)}
          </Text>
        )}
        <View style={styles.gap} />
        {languages.map((language) => (
          <Commentary
            key={language}
            language={language}
            isChosen={language === commentary}
            onPress={() => player.choose(language)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    start: 0,
    end: 0,
    bottom: 0,
    paddingTop: inline.padTop,
    paddingBottom: inline.padBottom,
    paddingHorizontal: inline.padX,
  },
  track: {
    height: inline.scrub,
    marginBottom: inline.scrubGap,
    borderRadius: inline.scrub / 2,
    overflow: "hidden",
    backgroundColor: TRACK,
  },
  row: { flexDirection: "row", alignItems: "center", gap: space[2] },
  button: {
    alignItems: "center",
    justifyContent: "center",
    width: inline.button,
    height: inline.button,
    borderRadius: radius.md,
  },
  text: {
    fontFamily: fontFor("en", 500),
    fontSize: 13,
    fontVariant: ["tabular-nums"],
    marginHorizontal: space[1],
  },
  gap: { flex: 1 },
});
