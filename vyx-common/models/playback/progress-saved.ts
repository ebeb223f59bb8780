import { createListeners } from "../ports";

const listeners = createListeners();

/** Tells that the service has been given a position, so that what shows positions can be read again. */
export const progressSaved = (): void => listeners.emit();
export const onProgressSaved = listeners.add;
