/** Node numbers by the names of the properties that take them. */
export type NextFocus = Readonly<Partial<Record<string, number>>>;

/** Changes where the direction keys lead from a mounted control. False where only drawing it again does that. */
export const setNextFocus = (_view: unknown, _next: NextFocus): boolean => false;
