/** For decorations: screen readers pass over the view and everything in it. */
export const HIDDEN_FROM_READERS = { importantForAccessibility: "no-hide-descendants" } as const;
