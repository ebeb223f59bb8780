import { tokens } from "../theme/tokens";

export interface Span {
  top: number;
  bottom: number;
}

/** Above a field lies its label, below a button what says that the page goes on. */
const MARGIN = { above: tokens.space[8], below: tokens.space[2] };

/** The nearest offset at which the field is in sight, with the form's button where both fit. */
export function offsetAboveKeyboard(offset: number, height: number, field: Span, button?: Span): number {
  const top = field.top - MARGIN.above;
  const bottomOf = (span: Span) => span.bottom + MARGIN.below;
  const fits = button !== undefined && button.top > field.top && bottomOf(button) - top <= height;
  const lowest = bottomOf(fits ? button : field) - height;
  return Math.max(0, Math.min(top, Math.max(offset, lowest)));
}
