import { type Ref, useState } from "react";
import { StyleSheet, Text, type View } from "react-native";
import type { PadKey } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import type { FocusLinkProps } from "../../../tv/focus-links";
import { focusLook } from "../../../tv/focus-look";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { FocusPressable } from "../../../tv/focus-pressable";
import { FocusRing } from "../../../tv/focus-ring";
import { Icon } from "../../../ui/controls/icon";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor } from "../../../ui/theme/type-style";
import type { PinPanelLayout } from "./pin-panel-layout";

interface PadButtonProps {
  ref?: Ref<View>;
  padKey: PadKey;
  target: FocusTargetProps;
  links: FocusLinkProps;
  layout: PinPanelLayout;
  /** The pad takes no keys at the moment. */
  busy: boolean;
  onPress: () => void;
  onFocus: () => void;
}

export function PadButton(props: PadButtonProps) {
  const { ref, padKey, target, links, layout, busy, onPress, onFocus } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const [focused, setFocused] = useState(false);
  const { container, content = c.ink } = focusLook("filled", focused);

  function face() {
    if (padKey === "delete") return <Icon name="backspace" size={layout.digit.lineHeight} color={content} />;
    const isClear = padKey === "clear";
    const type = isClear ? layout.note : layout.digit;
    const fontFamily = fontFor(isClear ? locale : "en", 500);
    return (
      <Text numberOfLines={1} style={{ ...type, fontFamily, color: content }}>
        {isClear ? t("tvProfiles.clear") : padKey}
      </Text>
    );
  }

  function label() {
    if (padKey === "clear") return t("tvProfiles.clearLabel");
    return padKey === "delete" ? t("tvProfiles.deleteLabel") : padKey;
  }

  return (
    <FocusPressable
      {...target}
      {...links}
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={label()}
      accessibilityState={{ busy }}
      onPress={onPress}
      onFocus={() => {
        setFocused(true);
        onFocus();
      }}
      onBlur={() => setFocused(false)}
      style={[styles.key, layout.key, { backgroundColor: c.surface }, container]}
    >
      {face()}
      <FocusRing focused={focused} radius={tokens.radius.md} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  key: { alignItems: "center", justifyContent: "center", borderRadius: tokens.radius.md },
});
