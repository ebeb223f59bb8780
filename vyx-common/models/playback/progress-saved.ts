import { createListeners } from "../ports";

const listeners = createListeners();

/** To be called when the service has a new position, so that what shows positions is read again. */
export const progressSaved = (): void => listeners.emit();
export const onProgressSaved = listeners.add;
