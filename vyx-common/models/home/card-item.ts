import type { ArtworkImage, CardShape } from "../content";
import type { NavTarget } from "../navigation";

/** A card as rails draw it. */
export interface CardItem {
  id: string;
  title: string;
  target: NavTarget;
  image?: ArtworkImage;
  logo?: ArtworkImage;
  meta?: string;
  /** The channel of a programme that is on now. */
  subtitle?: string;
  /** Spoken in place of the title. */
  label?: string;
  /** Whole percent. */
  progress?: number;
  rank?: number;
  live?: boolean;
  /** Running time as text. */
  duration?: string;
  /** Says that the title is new. */
  badge?: string;
}

/** Whose cards are drawn with their rank. */
export const RANKED_SHAPES: ReadonlySet<CardShape> = new Set<CardShape>(["top10"]);
