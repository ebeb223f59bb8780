import { useEffect } from "react";
import { AccessibilityInfo, findNodeHandle, StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { useRefusal } from "./form-context";
import { FORM } from "./form-metrics";

interface BannerProps {
  message: string;
  kind?: "error" | "info";
  testID?: string;
}

/** An error also takes the screen reader's focus, each time that it says something new. */
export function Banner({ message, kind = "error", testID }: BannerProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const isError = kind === "error";
  const view = useRefusal(isError);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new message asks for the focus again.
  useEffect(() => {
    const handle = isError ? findNodeHandle(view.current) : null;
    if (handle) AccessibilityInfo.setAccessibilityFocus(handle);
  }, [isError, message]);

  const color = isError ? c.danger : c.brand;
  return (
    <View
      ref={view}
      accessible
      accessibilityRole={isError ? "alert" : "text"}
      accessibilityLiveRegion="polite"
      testID={testID}
      style={[styles.banner, { backgroundColor: c.raised, borderColor: color }]}
    >
      <Icon name={isError ? "alert" : "info"} size={20} color={color} />
      <Text
        style={[
          typeStyle(locale, "label", 400),
          locale !== "ar" && { lineHeight: FORM.bannerLine },
          styles.message,
          { color: c.ink },
        ]}
      >
        {message}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: "row",
    alignItems: "flex-start",
    gap: tokens.space[3],
    paddingVertical: tokens.space[3],
    paddingHorizontal: tokens.space[4],
    borderWidth: 2,
    borderRadius: tokens.radius.md,
  },
  message: { flex: 1 },
});
