import { isTV } from "../device";
import { setKeyboardShown, watchKeyboard } from "../exports/keyboard";
import { isFocusMoving } from "../focus/focused-control";

const TEXT_FIELD =
  "textarea,input:not([type='checkbox'],[type='radio'],[type='button'],[type='submit'],[type='range'],[type='file'])";

let edited: HTMLElement | null = null;

export const isTextField = (element: Element) => element.matches(TEXT_FIELD);

export function startEditing(field: HTMLElement) {
  if (edited === field || field.matches("[readonly]")) return;
  if (field !== document.activeElement) field.focus({ preventScroll: true });
  edited = field;
  field.dataset.editing = "true";
  setKeyboardShown(true);
}

/** The field keeps focus; its keys are the remote control's again. */
function endEditing() {
  if (!edited) return;
  delete edited.dataset.editing;
  edited = null;
  setKeyboardShown(false);
}

const submits = ({ key, target, isComposing }: KeyboardEvent) =>
  key === "Enter" && !isComposing && target instanceof HTMLInputElement;

/**
 * Whether a key belongs to the text field with focus: every key while it is edited, and a character begins that. Escape
 * only ends the editing.
 */
export function takesKey(field: HTMLElement | null, event: KeyboardEvent): boolean {
  const isDown = event.type === "keydown";
  if (edited !== document.activeElement) endEditing();
  if (isDown && event.key.length === 1 && field && isTextField(field)) startEditing(field);
  if (!edited) return false;
  if (event.key === "Escape") event.stopImmediatePropagation();
  if (isDown && (event.key === "Escape" || submits(event))) endEditing();
  return true;
}

function noteFocus({ target }: FocusEvent) {
  if (target === edited) return;
  endEditing();
  const isReached = isTV() && isFocusMoving();
  if (target instanceof HTMLElement && isTextField(target) && !isReached) startEditing(target);
}

function notePress({ target }: PointerEvent) {
  if (target instanceof HTMLElement && target === document.activeElement && isTextField(target))
    startEditing(target);
}

export function watchTextFields(): () => void {
  const unwatchKeyboard = watchKeyboard();
  document.addEventListener("focusin", noteFocus, true);
  document.addEventListener("focusout", endEditing);
  document.addEventListener("pointerdown", notePress);
  return () => {
    document.removeEventListener("focusin", noteFocus, true);
    document.removeEventListener("focusout", endEditing);
    document.removeEventListener("pointerdown", notePress);
    unwatchKeyboard();
    endEditing();
  };
}
