import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { type Palette, tokens } from "../theme/tokens";
import { FORM } from "./form-metrics";

export interface InputState {
  focused?: boolean;
  invalid?: boolean;
  disabled?: boolean;
}

const RESTING_BORDER = 1;
const INVALID_BORDER = 2;

function borderOf({ focused, invalid }: InputState, c: Palette) {
  if (focused) return { borderWidth: SIZES.focusRing, borderColor: c.focus };
  if (invalid) return { borderWidth: INVALID_BORDER, borderColor: c.danger };
  return { borderWidth: RESTING_BORDER, borderColor: c.faint };
}

export const inputBox = (state: InputState, c: Palette) => ({
  ...borderOf(state, c),
  minHeight: FORM.inputMin,
  borderRadius: tokens.radius.md,
  backgroundColor: c.surface,
  opacity: state.disabled ? 0.6 : 1,
});

/** How every entry box looks. */
export function useInputBox(state: InputState) {
  const { c } = useTheme();
  return inputBox(state, c);
}

/** A distance inside the box that makes up for the border's width, so that the content stays in place. */
export const steady = (distance: number, box: { borderWidth: number }): number =>
  distance + RESTING_BORDER - box.borderWidth;
