import { createElement } from "react";
import type { TextProps, TextStyle } from "react-native";
import { StyleSheet, Text as WebText } from "react-native-web";
import { hostProps } from "../host-props";
import { scaledText } from "../text-scale";

/** A device begins every line where the layout does; a browser where its own script would. */
const { start } = StyleSheet.create({ start: { textAlign: "start" as TextStyle["textAlign"] } });

const Text = ({ style, accessibilityLanguage: lang, maxFontSizeMultiplier, ...props }: TextProps) =>
  createElement(WebText, {
    ...hostProps({ accessible: true, ...props }),
    ...(lang && { lang }),
    ...((props.numberOfLines ?? 0) > 1 && { dataSet: { lines: props.numberOfLines } }),
    style: [start, scaledText(style, maxFontSizeMultiplier)],
  });

export default Text as unknown as typeof WebText;
