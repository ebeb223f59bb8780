import type { ArtworkImage, CardShape, ScreenSection } from "../content";
import type { NavTarget } from "../navigation";
import type { CardItem } from "./card-item";

export interface HomeAction {
  label: string;
  target: NavTarget;
}

export interface HomeHero {
  eyebrow?: string;
  title: string;
  meta: string;
  badges: readonly string[];
  synopsis?: string;
  image?: ArtworkImage;
  primary?: HomeAction;
  secondary?: HomeAction;
  titleTarget: NavTarget;
}

export interface HomeChip {
  /** The genre; null for the chip that clears the filter. */
  id: string | null;
  label: string;
  selected: boolean;
}

export interface HomeRail {
  id: string;
  title: string;
  shape: CardShape;
  items: readonly CardItem[];
  testID?: string;
  more?: { label: string };
}

interface SectionBlock {
  id: string;
  sectionType: ScreenSection["type"];
}

/** A section whose cards aren't there: its place is kept in their shape. */
interface EmptySectionBlock extends SectionBlock {
  title: string;
  shape: CardShape;
}

export type HomeBlock =
  | { kind: "hero"; id: string; hero: HomeHero }
  | { kind: "chips"; id: string; label: string; chips: readonly HomeChip[] }
  | (SectionBlock & { kind: "rail"; guide: boolean; rail: HomeRail })
  | (EmptySectionBlock & { kind: "row-loading" })
  | (EmptySectionBlock & { kind: "row-error"; rowKey: string })
  | (EmptySectionBlock & { kind: "section-unavailable" })
  | { kind: "filter-empty"; id: string; genre: string };
