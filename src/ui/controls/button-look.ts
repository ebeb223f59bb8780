import { withAlpha } from "../theme/colour";
import { GLASS, pill, SIZES } from "../theme/sizes";
import { type Palette, tokens } from "../theme/tokens";

export type ButtonVariant = "primary" | "secondary" | "ghost" | "danger" | "spotlight" | "veil";
export type ButtonSize = keyof typeof SIZES.button;

export interface ButtonKind {
  variant: ButtonVariant;
  size: ButtonSize;
  disabled: boolean;
  busy: boolean;
  danger: boolean;
  glass: boolean;
  iconOnly: boolean;
}

export interface ButtonLook {
  background: string;
  pressedBackground: string;
  /** Colour of label and icon. */
  content: string;
  border?: string;
  /** Drawn while the button has focus. */
  ring: string;
  radius: number;
  /** Colour of the spinner's tiles at rest, instead of their own. */
  spinnerTile?: string;
}

type Colours = Omit<ButtonLook, "radius" | "ring">;

function coloursOf(variant: ButtonVariant, c: Palette): Colours {
  switch (variant) {
    case "primary":
      return {
        background: c.brand,
        pressedBackground: c.brandStrong,
        content: c.onBrand,
        spinnerTile: c.onBrand,
      };
    case "secondary":
      return { background: c.raised, pressedBackground: c.cardHover, content: c.ink, border: c.line };
    case "danger":
      return { background: c.danger, pressedBackground: c.danger, content: c.onBrand };
    case "spotlight":
      return {
        background: c.ink,
        pressedBackground: withAlpha(c.ink, 0.82),
        content: c.ground,
        spinnerTile: c.ground,
      };
    case "veil":
      return {
        background: withAlpha(c.ink, 0.16),
        pressedBackground: withAlpha(c.ink, 0.26),
        content: c.ink,
      };
    default:
      return { background: "transparent", pressedBackground: c.cardHover, content: c.ink };
  }
}

export function buttonLook(kind: ButtonKind, c: Palette): ButtonLook {
  const { variant, size, disabled, busy, danger, iconOnly } = kind;
  const glass = kind.glass && (variant === "primary" || variant === "secondary");
  const round = glass || iconOnly || variant === "spotlight" || variant === "veil";
  const radius = round ? pill(GLASS.radius.control, SIZES.button[size]) : tokens.radius.md;
  if (disabled && !busy) {
    const { surface, faint, line, focus } = c;
    return {
      background: surface,
      pressedBackground: surface,
      content: faint,
      border: line,
      ring: focus,
      radius,
    };
  }
  const colours = coloursOf(glass && variant === "secondary" ? "veil" : variant, c);
  const content = danger && colours.content === c.ink ? c.danger : colours.content;
  // A ring in the button's own colour would not be seen.
  const ring = colours.background === c.focus ? c.ink : c.focus;
  return { ...colours, content, ring, radius };
}
