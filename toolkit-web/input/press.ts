import { isTextField, startEditing } from "./text-editing";

const pointer = (type: "mousedown" | "mouseup", buttons: number) =>
  new MouseEvent(type, { bubbles: true, cancelable: true, button: 0, buttons });

/**
 * Presses a control as a pointer does, so that components show the press and notice a long one. The returned function
 * ends the press, which counts only on the control on which it began.
 */
export function pressDown(control: HTMLElement | null): (on: HTMLElement | null) => void {
  if (!control) return () => {};
  if (isTextField(control)) return (on) => on === control && startEditing(control);
  control.dispatchEvent(pointer("mousedown", 1));
  return (on) => {
    control.dispatchEvent(pointer("mouseup", 0));
    if (on === control) control.click();
  };
}
