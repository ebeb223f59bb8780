/** A device runs the application once, so that nothing has to wait. */
export const inOneTab = (work: () => Promise<void>): Promise<void> => work();
