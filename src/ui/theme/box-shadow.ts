import type { ViewStyle } from "react-native";
import { tokens } from "./tokens";

/** The shadow of what lies over the page, as a style. */
export function boxShadow(kind: keyof typeof tokens.shadow): Pick<ViewStyle, "boxShadow"> {
  const { offsetX, offsetY, blur, color } = tokens.shadow[kind].dark;
  return { boxShadow: [{ offsetX, offsetY, blurRadius: blur, color }] };
}
