import type { Translate } from "../../../i18n";
import type { ArtworkImage, AudienceScreen, ScreenSection, TitleItem } from "../../content";
import { resultRow, type SearchRow } from "./search-row";

/** A tile of the start page: a genre to search for, or a section whose titles it opens. */
export interface BrowseTile {
  id: string;
  label: string;
  query?: string;
  titles?: readonly TitleItem[];
  image?: ArtworkImage;
  nameOverImage?: boolean;
}

const genreTiles = ({ items }: ScreenSection): BrowseTile[] =>
  items.flatMap((item) => {
    if (item.kind !== "genre") return [];
    const { id, name, artwork } = item;
    const image = artwork?.hero16x9;
    return [{ id, label: name, query: name, ...(image && { image, nameOverImage: true }) }];
  });

function sectionTile({ id, title, items }: ScreenSection): BrowseTile[] {
  const titles = items.filter((item) => item.kind === "title");
  const [first] = titles;
  if (!first || !title) return [];
  const image = first.artwork.hero16x9 ?? first.artwork.poster2x3;
  return [{ id, label: title, titles, ...(image && { image }) }];
}

export const browseTiles = (screen: Pick<AudienceScreen, "sections"> | null | undefined): BrowseTile[] =>
  (screen?.sections ?? [])
    .filter(({ personal }) => !personal)
    .flatMap((section) => (section.type === "chips" ? genreTiles(section) : sectionTile(section)));

export const browseRows = ({ titles = [] }: Pick<BrowseTile, "titles">, t: Translate): SearchRow[] =>
  titles.map((title) => resultRow(title, {}, t));
