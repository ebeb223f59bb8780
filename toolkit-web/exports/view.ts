import { createElement } from "react";
import type { ViewProps, ViewStyle } from "react-native";
import { StyleSheet, unstable_createElement, useLocaleContext, View as WebView } from "react-native-web";
import { hostProps } from "../host-props";

const PLAIN: ReadonlySet<string> = new Set([
  "children",
  "collapsable",
  "importantForAccessibility",
  "pointerEvents",
  "ref",
  "style",
  "testID",
]);

function isPlain(props: ViewProps): boolean {
  for (const name in props) if (!PLAIN.has(name)) return false;
  return true;
}

/**
 * Most views only hold and colour others. react-native-web readies each of its own for gestures and measuring, which
 * takes twice as long.
 */
function View(props: ViewProps) {
  const { direction: writingDirection } = useLocaleContext();
  if (!isPlain(props)) return createElement(WebView, hostProps(props));
  const { collapsable: _, importantForAccessibility: _hidden, style, ...rest } = hostProps(props);
  return unstable_createElement("div", { ...rest, style: [styles.view$raw, style] }, { writingDirection });
}

// The name has react-native-web write one class for all of it, as for its own views.
const styles = StyleSheet.create({
  view$raw: {
    alignContent: "flex-start",
    alignItems: "stretch",
    backgroundColor: "transparent",
    border: "0 solid black",
    boxSizing: "border-box",
    display: "flex",
    flexBasis: "auto",
    flexDirection: "column",
    flexShrink: 0,
    listStyle: "none",
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: "relative",
    textDecoration: "none",
    zIndex: 0,
  } as ViewStyle,
});

export default View as unknown as typeof WebView;
