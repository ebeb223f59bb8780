import type { ViewStyle } from "react-native";
import { RAISED } from "../platform/view/raised";
import { boxShadow } from "../ui/theme/box-shadow";
import { tokens } from "../ui/theme/tokens";

/** Layout units, the same at every window size: the ring must be seen across the room. */
export const FOCUS_RING = {
  width: 3,
  offset: 2,
  avatarOffset: 6,
  scale: tokens.scale.tvFocus,
};

export const RING_REACH = FOCUS_RING.offset + FOCUS_RING.width;

const RING_CLEARANCE = 2 * RING_REACH + 2;

/** The gap between controls that lie side by side. It doesn't shrink with the window so far that a ring cuts into a neighbour. */
export const ringGap = (gap: number): number => Math.max(gap, RING_CLEARANCE);

const { ink, brand, onBrand, cardHover } = tokens.color;

export const TV_FOCUS_PALETTE = { focus: ink, brand, onBrand, cardHover };

export type FocusKind = "button" | "card" | "cell" | "avatar" | "filled";

export interface FocusLook {
  /** Comes last among the element's own styles. */
  container: ViewStyle;
  /** Colour of its text and icon. */
  content?: string;
}

const { offsetX, offsetY, blur, color } = tokens.shadow.float.dark;

export const ENLARGED: ViewStyle = { ...RAISED, transform: [{ scale: FOCUS_RING.scale }] };

const LIFTED: ViewStyle = {
  shadowColor: color,
  shadowOffset: { width: offsetX, height: offsetY },
  shadowRadius: blur,
  shadowOpacity: 1,
  elevation: offsetY,
};

const BUTTON: FocusLook = { container: ENLARGED };

const LOOKS: Readonly<Record<FocusKind, FocusLook>> = {
  button: BUTTON,
  card: { container: { ...ENLARGED, ...LIFTED, transformOrigin: "top", backgroundColor: cardHover } },
  cell: { container: { ...ENLARGED, ...LIFTED, backgroundColor: cardHover } },
  avatar: { container: { ...ENLARGED, ...LIFTED } },
  filled: { container: { ...ENLARGED, backgroundColor: brand }, content: onBrand },
};

const AT_REST: FocusLook = { container: {} };

/** How an element looks while it has focus. The records keep their identity. */
export const focusLook = (kind: FocusKind, focused: boolean): FocusLook =>
  focused ? (LOOKS[kind] ?? BUTTON) : AT_REST;

const LIFT: ViewStyle = boxShadow("float");
const NO_LIFT: ViewStyle = {};

/** For a layer outside the one that clips: a shadow there would be cut off. */
export const focusLift = (focused: boolean): ViewStyle => (focused ? LIFT : NO_LIFT);

/** The box of the ring around an element with this corner radius. */
export function focusRingBox(radius?: number, kind: "button" | "avatar" = "button"): ViewStyle {
  const { width, offset, avatarOffset } = FOCUS_RING;
  const outside = width + (kind === "avatar" ? avatarOffset : offset);
  return {
    position: "absolute",
    top: -outside,
    left: -outside,
    right: -outside,
    bottom: -outside,
    borderWidth: width,
    borderRadius: radius === undefined ? 0 : radius + outside,
  };
}
