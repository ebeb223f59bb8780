import { type Ref, useCallback, useEffect, useRef, useState } from "react";
import { Text, TextInput, type TextInputProps, type TextStyle, View } from "react-native";
import type { FocusLinkProps } from "../../tv/focus-links";
import type { FocusTargetProps } from "../../tv/focus-order";
import { claimFocus, preferredFocus, requestFocusUntil } from "../../tv/focus-request";
import { FocusRing } from "../../tv/focus-ring";
import { useNoted } from "../../tv/noted";
import { TV_FIELD_BORDER, tvFieldSize } from "../../tv/tv-size";
import { tvType } from "../../tv/tv-type";
import { useTheme } from "../theme/theme";
import { controlLabel } from "./spoken-label";

/** The system's keyboard takes focus with it when it closes. */
export const RETURN_REFOCUS_MS: readonly number[] = [0, 80, 300];

export interface TvTextFieldProps extends Omit<TextInputProps, "autoFocus" | "style"> {
  ref?: Ref<TextInput>;
  target: FocusTargetProps;
  label?: string;
  /** Holds text that is written left to right in every language, as an address is. */
  ltr?: boolean;
  /** Holds a one-time code. */
  code?: boolean;
  /** Width of the box; label and error may be wider. */
  width?: number;
  autoFocus?: boolean;
  error?: string;
  lang?: string;
  /** Receives the box around the input, which passes focus on to it. */
  focusRef?: Ref<View>;
  links?: FocusLinkProps;
}

function alignmentOf(ltr: boolean, code: boolean, lang: string | undefined): TextStyle {
  if (code) return { textAlign: "center", writingDirection: "ltr" };
  if (ltr) return { textAlign: "left", writingDirection: "ltr" };
  return { textAlign: lang === "ar" ? "right" : "left" };
}

export function TvTextField({
  ref,
  target,
  label,
  ltr = false,
  code = false,
  width,
  autoFocus = false,
  error,
  lang,
  focusRef,
  links,
  onFocus,
  onBlur,
  onSubmitEditing,
  ...input
}: TvTextFieldProps) {
  const theme = useTheme();
  const { c } = theme;
  const [focused, setFocused] = useState(false);
  const hasFocus = useRef(false);
  const box = useRef<View | null>(null);
  const [attach, note] = useNoted(focusRef);
  const attachBox = useCallback(
    (view: View | null) => {
      box.current = view;
      attach(view);
    },
    [attach],
  );
  const cancelRefocus = useRef(() => {});
  useEffect(() => () => cancelRefocus.current(), []);

  // Android's text input doesn't know preferred focus.
  const isPreferred = autoFocus || target.hasTVPreferredFocus === true;
  const hadFocus = useRef(false);
  useEffect(() => (isPreferred ? claimFocus(box, () => hadFocus.current) : undefined), [isPreferred]);

  const setHasFocus = (next: boolean) => {
    hadFocus.current ||= next;
    hasFocus.current = next;
    setFocused(next);
  };

  const takeFocusBack = () => {
    cancelRefocus.current();
    cancelRefocus.current = requestFocusUntil(box, () => hasFocus.current, RETURN_REFOCUS_MS);
  };

  const size = tvFieldSize(theme);
  const text = code ? tvType("en", "code", theme) : tvType(ltr ? "en" : lang, "tv_body", theme);
  const labelType = tvType(lang, "tv_label", theme, 500);
  const restingBorder = focused ? c.brand : c.line;

  return (
    <View style={{ gap: size.labelGap }}>
      {label !== undefined && <Text style={[labelType, { color: c.muted }]}>{label}</Text>}
      <View ref={attachBox} collapsable={false} style={{ width, maxWidth: "100%" }}>
        <TextInput
          {...input}
          {...target}
          {...(autoFocus && preferredFocus())}
          {...links}
          ref={ref}
          accessibilityLabel={controlLabel(label, target.testID)}
          accessibilityHint={error}
          placeholderTextColor={c.faint}
          onFocus={(event) => {
            setHasFocus(true);
            note();
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setHasFocus(false);
            onBlur?.(event);
          }}
          onSubmitEditing={onSubmitEditing ?? takeFocusBack}
          style={[
            text,
            alignmentOf(ltr, code, lang),
            code && { letterSpacing: size.codeTracking },
            {
              minHeight: size.height,
              paddingHorizontal: size.padding,
              paddingTop: 0,
              paddingBottom: 0,
              marginTop: 0,
              marginBottom: 0,
              textAlignVertical: "center",
              borderRadius: size.radius,
              borderWidth: TV_FIELD_BORDER,
              borderColor: error ? c.danger : restingBorder,
              backgroundColor: c.surface,
              color: c.ink,
            },
          ]}
        />
        <FocusRing focused={focused} radius={size.radius} />
      </View>
      {error && (
        <Text accessibilityLiveRegion="polite" style={[labelType, { color: c.danger }]}>
          {error}
        </Text>
      )}
    </View>
  );
}
