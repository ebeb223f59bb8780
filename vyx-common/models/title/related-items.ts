import type { Translate } from "../../i18n";
import type { TitleItem, TitlePage } from "../content";
import { type CardItem, titleMeta, titleTarget } from "../home";

/** The cards of "More like this". */
export function relatedItems(page: TitlePage, items: readonly TitleItem[], t: Translate): CardItem[] {
  const { genres, genreNames: names } = page;
  const isWhole = genres.length === names.length;
  const genreNames = Object.fromEntries(isWhole ? genres.map((id, index) => [id, names[index] ?? ""]) : []);
  return items
    .filter(({ id }) => id !== page.id)
    .map((item) => {
      const image = item.artwork.poster2x3 ?? item.artwork.hero16x9;
      return {
        id: item.id,
        title: item.name,
        meta: titleMeta(item, genreNames, t),
        ...(image && { image }),
        target: titleTarget(item.id),
      };
    });
}
