import {
  type ContentRelease,
  type ReadContext,
  releaseSections,
  titleCard,
  titleVisible,
} from "../../content";
import { entryOf } from "../../values";
import type { TrendingList } from "../search-records";
import { contextOf, type SearchReader } from "./search-candidates";

export const TRENDING_MAX = 10;

function chartIds(context: ReadContext): readonly string[] {
  for (const section of releaseSections(context, "home") ?? []) {
    if (section.personal || section.type !== "top10" || section.of !== "title") continue;
    return (context.viewer.lang === "ar" && section.itemsAr) || section.items;
  }
  return [];
}

/** The home's top ten, filled up with the newest titles. */
export function trendingLocal(release: ContentRelease, reader: SearchReader): TrendingList {
  const context = contextOf(release, reader);
  const yearOf = (id: string) => entryOf(release.titles, id)?.year ?? 0;
  const newest = Object.keys(release.titles).sort((a, b) => yearOf(b) - yearOf(a));
  const items = [...new Set([...chartIds(context), ...newest])]
    .filter((id) => titleVisible(context, id))
    .slice(0, TRENDING_MAX)
    .flatMap((id, index) => {
      const title = entryOf(release.titles, id);
      return title ? [{ ...titleCard(context, id, title), rank: index + 1 }] : [];
    });
  return { market: "", marketName: "", items };
}
