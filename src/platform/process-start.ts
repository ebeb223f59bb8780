/** The clock on which the platform dates the start of its process. */
export interface ProcessClock {
  now(): number;
  readonly rnStartupTiming?: { readonly startTime?: number | null } | null;
}

export const processClock = (): ProcessClock => performance as ProcessClock;
