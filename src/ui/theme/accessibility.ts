/** For decorations: screen readers pass over the view and everything in it. */
export const HIDDEN_FROM_READERS = { importantForAccessibility: "no-hide-descendants" } as const;

/** For texts that only screen readers need. Cut off, for otherwise the page would scroll to their end. */
export const UNSEEN = { position: "absolute", width: 1, height: 1, overflow: "hidden", opacity: 0 } as const;
