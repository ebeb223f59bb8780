import type { Translate } from "../../../i18n";
import type { TrendingList } from "../search-records";
import { resultRow, type SearchRow, spoken } from "./search-row";

export const trendingHeading = (t: Translate): string => t("home.top10");

export const trendingRows = ({ items }: Pick<TrendingList, "items">, t: Translate): SearchRow[] =>
  items.map((item, index) => {
    const { reason: _reason, titleHighlight: _highlight, ...row } = resultRow(item, {}, t);
    const rank = item.rank ?? index + 1;
    const label = spoken(`${rank}. ${row.title}`, row.live && t("search.live"), row.meta);
    return { ...row, rank, label };
  });
