import { isTV } from "./device";
import { isFocusMoving } from "./focused-control";
import { setKeyboardShown } from "./keyboard";

const TEXT_FIELD =
  "textarea,input:not([type='checkbox'],[type='radio'],[type='button'],[type='submit'],[type='range'],[type='file'])";

let edited: HTMLElement | null = null;

export const isTextField = (element: Element) => element.matches(TEXT_FIELD);

export const isEditing = () => edited !== null;

export function startEditing(field: HTMLElement) {
  if (edited === field || field.matches("[readonly]")) return;
  edited = field;
  field.dataset.editing = "true";
  setKeyboardShown(true);
}

/** The field keeps focus; its keys are the remote control's again. */
export function endEditing() {
  if (!edited) return;
  delete edited.dataset.editing;
  edited = null;
  setKeyboardShown(false);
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
  document.addEventListener("focusin", noteFocus, true);
  document.addEventListener("focusout", endEditing);
  document.addEventListener("pointerdown", notePress);
  return () => {
    document.removeEventListener("focusin", noteFocus, true);
    document.removeEventListener("focusout", endEditing);
    document.removeEventListener("pointerdown", notePress);
    endEditing();
  };
}
