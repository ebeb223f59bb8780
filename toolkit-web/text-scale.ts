import type { StyleProp, TextStyle } from "react-native";
import { StyleSheet } from "react-native-web";
import { pageStorage } from "./page-storage";

/** How much larger than usual the viewer wants texts: a setting of devices. */
const SCALE = Number(pageStorage("localStorage").get("toolkit.textScale") ?? 1);

/** A text's style at the viewer's size. The text may set a limit of its own. */
export function scaledText(style: StyleProp<TextStyle>, limit?: number | null): StyleProp<TextStyle> {
  if (SCALE === 1) return style;
  const { fontSize, lineHeight } = StyleSheet.flatten(style) ?? {};
  const scale = limit ? Math.min(SCALE, limit) : SCALE;
  return [
    style,
    fontSize !== undefined && { fontSize: fontSize * scale },
    lineHeight !== undefined && { lineHeight: lineHeight * scale },
  ];
}
