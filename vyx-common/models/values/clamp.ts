/** When the limits cross, the lower one holds. */
export const clamp = (value: number, min: number, max: number): number => Math.max(min, Math.min(max, value));
