import type { Ref } from "react";
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Spinner } from "../status/spinner";
import { CLEAR_INK } from "../theme/colour";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { ROOMY, typeStyle } from "../theme/type-style";
import { type ButtonSize, type ButtonVariant, buttonLook } from "./button-look";
import { Icon, type IconName } from "./icon";

export type { ButtonSize, ButtonVariant };

interface LabelSize {
  size: number;
  line: number;
}

export interface ButtonProps {
  ref?: Ref<View>;
  label: string;
  onPress?: () => void;
  variant?: ButtonVariant;
  size?: ButtonSize;
  icon?: IconName;
  disabled?: boolean;
  busy?: boolean;
  /** While busy the spinner covers the label, so that the button keeps its width. */
  spinnerOnly?: boolean;
  labelSize?: { en: LabelSize; ar: LabelSize };
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
  /** Text and icon warn, where the variant has no colour of its own for them. */
  danger?: boolean;
  glass?: boolean;
  iconOnly?: boolean;
}

const SPINNER_SIZE = 20;
const PADDING = { lg: tokens.space[4], md: tokens.space[4], sm: tokens.space[3] };
const ICON_SIZE = { lg: 20, md: 20, sm: 18 };
const LONE_ICON_SIZE = 24;

export function Button({
  ref,
  label,
  onPress,
  variant = "primary",
  size = "lg",
  icon,
  disabled = false,
  busy = false,
  spinnerOnly = false,
  labelSize,
  selected,
  style,
  accessibilityLabel = label,
  testID,
  danger = false,
  glass = false,
  iconOnly = false,
}: ButtonProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const look = buttonLook({ variant, size, disabled, busy, danger, glass, iconOnly }, c);
  const inert = disabled || busy;
  const height = SIZES.button[size];
  const covered = busy && spinnerOnly;
  const emphasised = variant === "spotlight" || variant === "veil";
  const ownSize = labelSize?.[locale];

  const frame = ({ pressed, focused }: { pressed: boolean; focused: boolean }): ViewStyle => {
    const border = look.border ? 1 : 0;
    const borderWidth = focused ? SIZES.focusRing : border;
    return {
      minHeight: height,
      ...(iconOnly ? { width: height } : { minWidth: tokens.size.targetMin }),
      // The ring grows inwards: neighbours don't move when focus comes.
      paddingHorizontal: iconOnly ? 0 : PADDING[size] + border - borderWidth,
      borderRadius: look.radius,
      borderWidth,
      borderColor: focused ? look.ring : look.border,
      backgroundColor: pressed && !inert ? look.pressedBackground : look.background,
      transform: [{ translateY: pressed && !inert ? 1 : 0 }],
    };
  };

  return (
    <Pressable
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ disabled: inert, busy, ...(selected !== undefined && { selected }) }}
      disabled={inert}
      onPress={onPress}
      testID={testID}
      style={(state) => [styles.row, frame(state), style]}
    >
      {busy && !spinnerOnly && <Spinner size={SPINNER_SIZE} tile={look.spinnerTile} />}
      {icon && (!busy || covered) && (
        <Icon
          name={icon}
          size={iconOnly ? LONE_ICON_SIZE : ICON_SIZE[size]}
          color={covered ? CLEAR_INK : look.content}
          filled={variant === "spotlight" && icon === "play"}
        />
      )}
      {(!iconOnly || !icon || busy) && (
        <Text
          numberOfLines={1}
          {...ROOMY}
          style={[
            typeStyle(locale, "label", emphasised ? 600 : undefined),
            ownSize && { fontSize: ownSize.size, lineHeight: ownSize.line },
            styles.label,
            { color: look.content, opacity: covered ? 0 : 1 },
          ]}
        >
          {label}
        </Text>
      )}
      {covered && (
        <View style={styles.cover}>
          <Spinner size={SPINNER_SIZE} tile={look.spinnerTile} />
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: tokens.space[2] },
  label: { flexShrink: 1 },
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
});
