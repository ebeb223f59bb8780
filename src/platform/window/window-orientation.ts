import type { Unsubscribe } from "vyx-common/models/ports";

// Televisions don't turn, and phones follow the system's own setting: the application locks nothing.
export function lockPortrait(): void {}
export function lockLandscape(): void {}
export function restoreAfterPlayer(): void {}

export const windowIsPortrait = (): boolean => true;

export const onWindowPortrait =
  (_listener: () => void): Unsubscribe =>
  () => {};
