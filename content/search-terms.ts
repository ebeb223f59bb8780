import type { LocalText, ReleaseSearch, SearchTerms } from "vyx-common/models/content";
import { foldText } from "vyx-common/models/search";
import { GENRES, PEOPLE } from "./catalogue";
import type { CatalogueTitle } from "./catalogue/records";
import { ids } from "./ids";

const words = (text: string) => foldText(text).split(" ").filter(Boolean);
const termsOf = (name: LocalText): SearchTerms => ({ en: words(name.en), ar: words(name.ar) });

/** The words that find a record, in the form in which a query is compared with them. */
export const searchTerms = (titles: readonly CatalogueTitle[]): ReleaseSearch => ({
  titles: Object.fromEntries(titles.map(({ slug, name }) => [ids.title(slug), termsOf(name)])),
  people: Object.fromEntries(PEOPLE.map(({ slug, name }) => [ids.person(slug), termsOf(name)])),
  genres: Object.fromEntries(Object.entries(GENRES).map(([id, name]) => [id, termsOf(name)])),
});
