import type { Translate } from "../../../i18n";
import type { ArtworkImage, ChannelItem, TitleItem } from "../../content";
import { type GenreNames, titleMeta, titleTarget } from "../../home";
import type { NavTarget } from "../../navigation";
import type { Highlight, SearchCard, SearchFacets, SearchGroupKind, SearchResults } from "../search-records";
import { isOwnName, type ReasonLine, reasonLine, reasonText } from "./reason-line";

/** A row of results, of the trending list or of what lies behind a browse tile. */
export interface SearchRow {
  id: string;
  title: string;
  meta: string;
  live: boolean;
  target: NavTarget;
  /** Accessibility label. */
  label: string;
  image?: ArtworkImage;
  titleHighlight?: Highlight;
  reason?: ReasonLine;
  rank?: number;
}

/** Joins the parts of a spoken label, without the empty ones. */
export const spoken = (...parts: readonly (string | false | undefined)[]): string =>
  parts.filter(Boolean).join(", ");

export const channelTarget = (channelId: string): NavTarget => ({
  name: "LivePlayer",
  params: { channelId },
});

const titleFace = (card: TitleItem, genreNames: GenreNames, t: Translate) => {
  const image = card.artwork.poster2x3 ?? card.artwork.hero16x9;
  return {
    meta: titleMeta(card, genreNames, t),
    live: false,
    target: titleTarget(card.id),
    ...(image && { image }),
  };
};

const channelFace = ({ id, number, live, onNow }: ChannelItem, t: Translate) => ({
  meta: onNow ? t("search.channelOnNow", { programme: onNow.name }) : t("search.channel", { n: number }),
  live,
  target: channelTarget(id),
});

export function resultRow(card: SearchCard, genreNames: GenreNames, t: Translate): SearchRow {
  const { id, name: title, matchReason } = card;
  const face = card.kind === "title" ? titleFace(card, genreNames, t) : channelFace(card, t);
  const reason = matchReason && reasonLine(matchReason, title, t);
  return {
    id,
    title,
    ...face,
    label: spoken(title, face.live && t("search.live"), face.meta, reason && reasonText(reason)),
    ...(matchReason && isOwnName(matchReason, title) && { titleHighlight: matchReason.highlight }),
    ...(reason && { reason }),
  };
}

export const genreNamesOf = (facets?: Pick<SearchFacets, "genre">): GenreNames =>
  Object.fromEntries((facets?.genre ?? []).flatMap(({ value, name }) => (name ? [[value, name]] : [])));

export interface ResultGroup {
  kind: SearchGroupKind;
  heading: string;
  total: number;
  rows: readonly SearchRow[];
}

export function groupsOf({ groups, facets }: SearchResults, t: Translate): ResultGroup[] {
  const genreNames = genreNamesOf(facets);
  return groups
    .filter(({ items }) => items.length > 0)
    .map(({ kind, total, items }) => ({
      kind,
      heading: t(`search.group.${kind}`),
      total,
      rows: items.map((card) => resultRow(card, genreNames, t)),
    }));
}
