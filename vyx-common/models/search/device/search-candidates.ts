import {
  type ContentRelease,
  channelCard,
  channelFor,
  present,
  type ReadContext,
  titleCard,
  titleVisible,
  type Viewer,
} from "../../content";
import type { SearchCard, SearchGroupKind } from "../search-records";
import { matchChannel, reasonOf, titleMatcher } from "./best-match";
import type { FoldedQuery } from "./fold-text";
import type { MatchTier } from "./match-text";
import { indexOf } from "./release-index";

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
  /** Built only for the page that shows it: a common word finds thousands. */
  card(): SearchCard;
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

const byRank = (a: SearchCandidate, b: SearchCandidate) =>
  b.tier - a.tier || b.weight - a.weight || b.year - a.year || a.order - b.order;

/** Everything that the viewer may see and the query finds, best first. */
export function candidates(context: ReadContext, query: FoldedQuery): SearchCandidate[] {
  const index = indexOf(context.release);
  const matching = { context, query, index };
  const matchTitle = titleMatcher(matching);
  const found: SearchCandidate[] = [];
  let order = 0;

  for (const indexed of index.titles) {
    const { id, title } = indexed;
    order++;
    const best = matchTitle(indexed);
    if (!best || !titleVisible(context, id)) continue;
    const originalLanguage = title.audio?.[0];
    found.push({
      card: () => ({
        ...titleCard(context, id, title),
        ...present({ originalLanguage, matchReason: reasonOf(best, query) }),
      }),
      tier: best.tier,
      weight: best.weight,
      year: title.year ?? 0,
      order,
      group: title.kind,
      kidsSafe: title.kids,
      genres: title.genres,
      titleYear: title.year,
      originalLanguage,
    });
  }

  for (const [id, channel] of Object.entries(context.release.channels)) {
    order++;
    const shown = channelFor(context, id, channel);
    const best = shown && matchChannel(matching, id, shown.slot);
    if (!best) continue;
    found.push({
      card: () => ({
        ...channelCard(context, id, channel, shown.slot),
        ...present({ matchReason: reasonOf(best, query) }),
      }),
      tier: best.tier,
      weight: best.weight,
      year: 0,
      order,
      group: "live",
      kidsSafe: channel.kids,
      genres: [],
    });
  }
  return found.sort(byRank);
}
