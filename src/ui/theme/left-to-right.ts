/** For rows whose order carries meaning and so isn't mirrored. A plain object: registered styles can't hold it. */
export const LEFT_TO_RIGHT = { direction: "ltr" } as const;
