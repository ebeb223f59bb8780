import { createListeners } from "vyx-common/models/ports";
import type { FocusView } from "./focus-target";

const changes = createListeners();
let last: FocusView | null = null;
let records = 0;

export function recordFocus(control: FocusView): void {
  last = control;
  records += 1;
  changes.emit();
}

/** The control of the screens that had focus last. */
export const recordedFocus = (): FocusView | null => last;
export const focusRecords = (): number => records;
export const onRecordedFocus = changes.add;
