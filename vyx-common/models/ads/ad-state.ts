/** The ad that a player shows. */
export type AdState =
  | {
      kind: "ad";
      breakId: string;
      /** Its place in the break, from 1. */
      ad: number;
      count: number;
      remainingSec: number;
      skippable: boolean;
    }
  | { kind: "slate"; breakId: string; remainingSec: number };

/** One step of an ad break, as reported to analytics. */
export interface AdReport {
  name:
    | "ad_break_start"
    | "ad_start"
    | "ad_complete"
    | "ad_skip"
    | "ad_break_end"
    | "ad_error"
    | "ad_timeout";
  mode: "ssai" | "csai";
  position: "pre" | "mid" | "post";
  /** From 1; 0 when no ad is concerned. */
  adIndex: number;
  podSize: number;
}
