import { createListeners } from "../ports";

const listeners = createListeners();

/** Call it when the service has a new position, so that views with positions reload. */
export const progressSaved = (): void => listeners.emit();
export const onProgressSaved = listeners.add;
