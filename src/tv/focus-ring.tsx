import { View } from "react-native";
import { HIDDEN_FROM_READERS } from "../ui/theme/accessibility";
import { focusRingBox, TV_FOCUS_PALETTE } from "./focus-look";

interface FocusRingProps {
  focused: boolean;
  /** Corner radius of the element. */
  radius?: number;
  kind?: "button" | "avatar";
}

/** The last child of a focusable element, drawn just outside it. */
export function FocusRing({ focused, radius, kind }: FocusRingProps) {
  if (!focused) return null;
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      style={[focusRingBox(radius, kind), { borderColor: TV_FOCUS_PALETTE.focus }]}
    />
  );
}
