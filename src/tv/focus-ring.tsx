import { View } from "react-native";
import { HIDDEN_FROM_READERS } from "../ui/hidden";
import { FOCUS_RING, TV_FOCUS_PALETTE } from "./focus-look";

interface FocusRingProps {
  focused: boolean;
  /** Corner radius of the element. */
  radius?: number;
  kind?: "button" | "avatar";
}

/** The last child of a focusable element, drawn just outside it. */
export function FocusRing({ focused, radius, kind = "button" }: FocusRingProps) {
  if (!focused) return null;
  const { width, offset, avatarOffset } = FOCUS_RING;
  const outside = width + (kind === "avatar" ? avatarOffset : offset);
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      style={{
        position: "absolute",
        top: -outside,
        left: -outside,
        right: -outside,
        bottom: -outside,
        borderWidth: width,
        borderColor: TV_FOCUS_PALETTE.focus,
        borderRadius: radius === undefined ? 0 : radius + outside,
      }}
    />
  );
}
