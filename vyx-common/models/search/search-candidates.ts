import {
  type ContentRelease,
  channelCard,
  channelFor,
  present,
  type ReadContext,
  titleCard,
  titleVisible,
  type Viewer,
} from "../content";
import type { FoldedQuery } from "./fold-text";
import { type BestOption, bestOf, channelOptions, reasonOf, titleOptions } from "./match-options";
import type { MatchTier } from "./match-text";
import { folder } from "./release-folds";
import type { SearchCard, SearchGroupKind } from "./search-records";

/** Who searches, and when. */
export interface SearchReader
  extends Pick<Viewer, "audience" | "maxMaturityRank" | "blocked">,
    Partial<Pick<Viewer, "deviceClass">> {
  locale: Viewer["lang"];
  /** Milliseconds. */
  now: number;
  image?: ReadContext["image"];
}

export function contextOf(release: ContentRelease, reader: SearchReader): ReadContext {
  const { locale, audience, deviceClass = "other", maxMaturityRank, blocked, now, image } = reader;
  const platform = deviceClass === "tv" ? "androidtv" : "web";
  return {
    release,
    now,
    ...present({ image }),
    viewer: { audience, deviceClass, platform, lang: locale, ...present({ maxMaturityRank, blocked }) },
  };
}

/** One matched title or channel. */
export interface SearchCandidate {
  card: SearchCard;
  tier: MatchTier;
  weight: number;
  /** 0 for a title without a year and for channels. */
  year: number;
  /** Place in the release. */
  order: number;
  group: SearchGroupKind;
  kidsSafe: boolean;
  genres: readonly string[];
  titleYear?: number;
  originalLanguage?: string;
}

const rankOf = ({ tier, option }: BestOption) => ({ tier, weight: option.weight });

const byRank = (a: SearchCandidate, b: SearchCandidate) =>
  b.tier - a.tier || b.weight - a.weight || b.year - a.year || a.order - b.order;

/** Everything that the viewer may see and the query finds, best first. */
export function candidates(context: ReadContext, query: FoldedQuery): SearchCandidate[] {
  const { titles, channels } = context.release;
  const fold = folder(context.release);
  const found: SearchCandidate[] = [];
  let order = 0;

  for (const [id, title] of Object.entries(titles)) {
    order++;
    if (!titleVisible(context, id)) continue;
    const best = bestOf(titleOptions(context, query, id, title), query, fold);
    if (!best) continue;
    const facts = present({ originalLanguage: title.audio?.[0] });
    found.push({
      card: {
        ...titleCard(context, id, title),
        ...facts,
        ...present({ matchReason: reasonOf(best, query) }),
      },
      ...rankOf(best),
      year: title.year ?? 0,
      order,
      group: title.kind,
      kidsSafe: title.kids,
      genres: title.genres,
      ...present({ titleYear: title.year }),
      ...facts,
    });
  }

  for (const [id, channel] of Object.entries(channels)) {
    order++;
    const shown = channelFor(context, id, channel);
    const best = shown && bestOf(channelOptions(context, channel, shown.slot), query, fold);
    if (!best) continue;
    found.push({
      card: {
        ...channelCard(context, id, channel, shown.slot),
        ...present({ matchReason: reasonOf(best, query) }),
      },
      ...rankOf(best),
      year: 0,
      order,
      group: "live",
      kidsSafe: channel.kids,
      genres: [],
    });
  }
  return found.sort(byRank);
}
