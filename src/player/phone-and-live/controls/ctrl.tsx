import type { Ref } from "react";
import { StyleSheet, Text, type View, type ViewStyle } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { isTV } from "../../../platform/device";
import { preferredFocus } from "../../../tv/focus-request";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { Spinner } from "../../../ui/status/spinner";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

const { ctrl, transportBig, transportIcon } = SIZES.player;
const { radius, space } = tokens;

const SPINNER_SIZE = 48;
/** Within the button's own ground, clear of the spinner: around it, the ring would be lost in a bright picture. */
const RING_OFFSET = -(SIZES.focusRing + 1);

interface CtrlProps {
  ref?: Ref<View>;
  icon: IconName;
  label: string;
  text?: string;
  onPress: () => void;
  testID: string;
  size?: number;
  iconSize?: number;
  /** Round and on a ground of its own, for the middle of the picture. */
  disc?: boolean;
  disabled?: boolean;
  /** The viewer waits: there is nothing to press, but a remote's focus stays. */
  busy?: boolean;
  /** Takes a remote's focus as it appears. */
  initial?: boolean;
}

/** A button over the picture. */
export function Ctrl({
  ref,
  icon,
  label,
  text,
  onPress,
  testID,
  size = ctrl,
  iconSize = 24,
  disc = false,
  disabled = false,
  busy = false,
  initial = false,
}: CtrlProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const ground = disc ? c.playerChrome : "transparent";
  const frame = ({ pressed }: { pressed: boolean }): ViewStyle => ({
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: space[2],
    minWidth: size,
    maxWidth: "100%",
    height: size,
    paddingHorizontal: text ? space[2] : 0,
    borderRadius: disc ? size / 2 : radius.md,
    backgroundColor: pressed && !disabled && !busy ? c.cardHover : ground,
    outlineOffset: RING_OFFSET,
  });
  return (
    <PressArea
      {...preferredFocus(initial)}
      ref={ref}
      // In a browser another role is another element, and a remote's focus would go astray.
      accessibilityRole={busy && !isTV() ? "progressbar" : "button"}
      accessibilityLabel={label}
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      hitSlop={space[1]}
      onPress={busy ? undefined : onPress}
      testID={testID}
      ringColor={c.onPlayer}
      style={frame}
    >
      {busy ? (
        <Spinner size={SPINNER_SIZE} />
      ) : (
        <Icon name={icon} size={iconSize} color={c.onPlayer} rtl={locale === "ar"} />
      )}
      {text && (
        <Text numberOfLines={1} style={[typeStyle(locale, "caption"), styles.text, { color: c.onPlayer }]}>
          {text}
        </Text>
      )}
    </PressArea>
  );
}

const styles = StyleSheet.create({ text: { flexShrink: 1 } });

interface PlayPauseProps {
  ref?: Ref<View>;
  busy: boolean;
  pause: boolean;
  onPress: () => void;
  testID: string;
}

export function PlayPause({ ref, busy, pause, onPress, testID }: PlayPauseProps) {
  const { t } = useI18n();
  const action = pause ? "pause" : "play";
  return (
    <Ctrl
      ref={ref}
      disc
      initial
      busy={busy}
      icon={action}
      label={t(busy ? "player.loading" : `player.${action}`)}
      size={transportBig}
      iconSize={transportIcon}
      onPress={onPress}
      testID={testID}
    />
  );
}
