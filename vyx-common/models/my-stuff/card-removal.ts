import type { PersonalRowItem } from "../content";
import type { MyStuffTabKey } from "./my-stuff-tabs";

/** How many entries of a row are requested. */
export const ROW_LIMIT = 100;
/** How long a removal can be taken back. */
export const UNDO_MS = 6000;

/** Everything needed to undo a removal. */
export interface CardRemoval {
  tab: MyStuffTabKey;
  card: PersonalRowItem;
  index: number;
  /** The service's response, which it wants back. */
  removed?: unknown;
}
