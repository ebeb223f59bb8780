import { createElement } from "react";
import type { TextProps, TextStyle } from "react-native";
import { StyleSheet, Text as WebText } from "react-native-web";
import { hostProps } from "../host-props";

/** A device begins every line where the layout does; a browser where its own script would. */
const { start } = StyleSheet.create({ start: { textAlign: "start" as TextStyle["textAlign"] } });

const Text = ({ style, accessibilityLanguage: lang, ...props }: TextProps) =>
  createElement(WebText, {
    ...hostProps({ accessible: true, ...props }),
    ...(lang && { lang }),
    ...((props.numberOfLines ?? 0) > 1 && { dataSet: { lines: props.numberOfLines } }),
    style: [start, style],
  });

export default Text as unknown as typeof WebText;
