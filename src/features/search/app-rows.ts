import type { Translate } from "vyx-common/i18n";
import type { ArtworkImage, ChannelItem, TitleItem } from "vyx-common/models/content";
import type { GenreNames } from "vyx-common/models/home";
import * as library from "vyx-common/models/search";
import { channelLogo } from "../../nav/app-cards";
import { withAppTarget } from "../../nav/app-target";

/** A row with the logo of its channel. */
export interface SearchRow extends library.SearchRow {
  logo?: ArtworkImage;
}

type Card = TitleItem | ChannelItem | library.SearchCard;

function withLogo(row: library.SearchRow, card: Card): SearchRow {
  const logo = card.kind === "channel" ? channelLogo(card) : undefined;
  return logo ? { ...row, logo: { url: logo.url, ...(logo.alt && { alt: logo.alt }) } } : row;
}

/** Adds a logo's alternative text to the spoken label, unless it is the channel's name. */
function withSpokenLogo(row: SearchRow, t: Translate): SearchRow {
  const { title, logo, live, meta, reason } = row;
  if (!logo?.alt || logo.alt === title) return row;
  const label = library.spoken(
    title,
    logo.alt,
    live && t("search.live"),
    meta,
    reason && library.reasonText(reason),
  );
  return { ...row, label };
}

const appRow = (row: library.SearchRow, card: Card, t: Translate): SearchRow =>
  withSpokenLogo(withLogo(withAppTarget(row), card), t);

export const resultRow = (card: library.SearchCard, genreNames: GenreNames, t: Translate): SearchRow =>
  appRow(library.resultRow(card, genreNames, t), card, t);

/** Adds to each row what only its card has. */
const dressed = (
  rows: readonly library.SearchRow[],
  cards: readonly Card[],
  dress: (row: library.SearchRow, card: Card) => SearchRow,
): SearchRow[] =>
  rows.map((row, index) => {
    const card = cards[index];
    return card ? dress(row, card) : row;
  });

export interface ResultGroup extends library.ResultGroup {
  rows: readonly SearchRow[];
}

export function groupsOf(results: library.SearchResults, t: Translate): ResultGroup[] {
  const shown = results.groups.filter(({ items }) => items.length > 0);
  return library.groupsOf(results, t).map((group, index) => ({
    ...group,
    rows: dressed(group.rows, shown[index]?.items ?? [], (row, card) => appRow(row, card, t)),
  }));
}

export const trendingRows = (trending: library.TrendingList, t: Translate): SearchRow[] =>
  dressed(library.trendingRows(trending, t), trending.items, (row, card) =>
    withLogo(withAppTarget(row), card),
  );

export const browseRows = (tile: library.BrowseTile, t: Translate): SearchRow[] =>
  library.browseRows(tile, t).map(withAppTarget);
