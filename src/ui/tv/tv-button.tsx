import { type Ref, useState } from "react";
import { type FocusEvent, StyleSheet, Text, View } from "react-native";
import type { FocusLinkProps } from "../../tv/focus-links";
import { focusLook } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusPressable } from "../../tv/focus-pressable";
import { preferredFocus } from "../../tv/focus-request";
import { FocusRing } from "../../tv/focus-ring";
import { type TV_BUTTON_BOARD, tvButtonSize } from "../../tv/tv-size";
import { tvType } from "../../tv/tv-type";
import { Icon, type IconName } from "../controls/icon";
import { Spinner } from "../status/spinner";
import { CLEAR_INK } from "../theme/colour";
import { useTheme } from "../theme/theme";
import type { Palette } from "../theme/tokens";
import { ROOMY } from "../theme/type-style";
import { controlLabel } from "./spoken-label";

export type { FocusTargetProps };

/** "inset" is the secondary one on a raised panel. */
type TvButtonVariant = "primary" | "secondary" | "inset" | "spotlight";

export interface TvButtonProps {
  ref?: Ref<View>;
  target: FocusTargetProps;
  label?: string;
  onPress?: () => void;
  variant?: TvButtonVariant;
  /** Marks a chosen option. */
  selected?: boolean;
  disabled?: boolean;
  /** Ignores presses but keeps focus; "spinner" also covers the label. */
  busy?: boolean | "spinner";
  /** Busy as well, with a spinner in the icon's place. */
  spinner?: boolean;
  autoFocus?: boolean;
  /** Language of the label. */
  lang?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  /** Gives way in a crowded row. */
  shrink?: boolean;
  icon?: IconName;
  iconOnly?: boolean;
  board?: Partial<typeof TV_BUTTON_BOARD>;
  links?: FocusLinkProps;
  glass?: boolean;
}

const SMALL_SPINNER = 24;
const COVERING_SPINNER = { whole: 48, scaled: 24 };

function buttonColours(variant: TvButtonVariant, selected: boolean, c: Palette) {
  if (variant === "primary") return { fill: c.brand, content: c.onBrand };
  if (variant === "spotlight") return { fill: c.ink, content: c.ground };
  if (variant === "inset") return { fill: c.surface, content: c.ink };
  return selected ? { fill: c.brandSoft, content: c.brand } : { fill: c.raised, content: c.ink };
}

export function TvButton({
  ref,
  target,
  label,
  onPress,
  variant = "secondary",
  selected,
  disabled = false,
  busy = false,
  spinner = false,
  autoFocus = false,
  lang,
  accessibilityLabel = label,
  accessibilityHint,
  onFocus,
  onBlur,
  shrink = false,
  icon,
  iconOnly = false,
  board,
  links,
  glass = false,
}: TvButtonProps) {
  const theme = useTheme();
  const [focused, setFocused] = useState(false);

  const size = tvButtonSize(theme, board);
  const { fill, content } = buttonColours(variant, selected ?? false, theme.c);
  const isSquare = iconOnly && icon !== undefined;
  const height = isSquare ? size.square : size.height;
  const radius = variant === "spotlight" || glass ? height / 2 : size.radius;
  const isBusy = busy !== false || spinner;
  const isCovered = busy === "spinner";
  const ink = isCovered ? CLEAR_INK : content;
  const flexShrink = shrink ? 1 : 0;

  return (
    <FocusPressable
      {...target}
      {...(autoFocus && preferredFocus())}
      {...links}
      ref={ref}
      // It stays a button while busy: in a browser another role is another element, and focus would go astray.
      accessibilityRole="button"
      accessibilityLabel={controlLabel(accessibilityLabel, target.testID)}
      accessibilityHint={accessibilityHint}
      accessibilityState={{ disabled, busy: isBusy, ...(selected !== undefined && { selected }) }}
      disabled={disabled}
      focusable={!disabled}
      onPress={() => !isBusy && onPress?.()}
      onFocus={(event) => {
        setFocused(true);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        onBlur?.(event);
      }}
      style={[
        styles.row,
        {
          flexShrink,
          gap: size.gap,
          minHeight: height,
          borderRadius: radius,
          backgroundColor: fill,
          opacity: disabled ? 0.5 : 1,
        },
        isSquare ? { width: size.square } : { paddingHorizontal: size.padding },
        focusLook("button", focused).container,
      ]}
    >
      {spinner && <Spinner size={SMALL_SPINNER} tile={content} />}
      {icon && !spinner && (
        <Icon
          name={icon}
          size={size.icon}
          strokeWidth={2.5}
          color={ink}
          filled={variant === "spotlight" && icon === "play"}
        />
      )}
      {!isSquare && (
        <Text
          numberOfLines={1}
          {...ROOMY}
          style={[
            tvType(lang, "tv_label", theme, variant === "spotlight" ? 600 : 500),
            styles.label,
            { flexShrink, color: ink },
          ]}
        >
          {label}
        </Text>
      )}
      {isCovered && (
        <View pointerEvents="none" style={styles.cover}>
          <Spinner
            size={size.scale === 1 ? COVERING_SPINNER.whole : COVERING_SPINNER.scaled}
            tile={variant === "primary" ? theme.c.onBrand : undefined}
          />
        </View>
      )}
      <FocusRing focused={focused} radius={radius} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "center" },
  label: { textAlign: "center" },
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
});
