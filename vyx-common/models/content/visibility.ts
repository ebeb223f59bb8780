import { entryOf } from "../values";
import type { Audience } from "./content-reads";
import type { ReadContext } from "./read-context";
import type { ReleaseChannel, ReleaseShort } from "./release";

/** The maturity cap of a viewer who has none of their own. */
export const VARIANT_RANK: Readonly<Record<Audience, number>> = {
  adult: 5,
  "signed-out": 5,
  "kids-0-4": 0,
  "kids-5-8": 1,
  "kids-9-12": 1,
};

export const isKidsAudience = (audience: string) => audience.startsWith("kids-");

interface Span {
  from?: string;
  until?: string;
}

/** Whether a moment lies in a span that ends before its `until`. */
export const isWithin = ({ from, until }: Span, now: number) =>
  (from === undefined || Date.parse(from) <= now) && (until === undefined || Date.parse(until) > now);

export function titleVisible({ release, viewer, now }: ReadContext, titleId: string): boolean {
  const title = entryOf(release.titles, titleId);
  if (!title) return false;
  if (title.mat > (viewer.maxMaturityRank ?? VARIANT_RANK[viewer.audience])) return false;
  if (isKidsAudience(viewer.audience) && !title.kids) return false;
  if (viewer.blocked?.includes(titleId)) return false;
  return isWithin({ until: title.until }, now);
}

/** A short clip is for whom its title is for; one without a title is no child's. */
export const shortVisible = (context: ReadContext, { title }: ReleaseShort): boolean =>
  title === undefined ? !isKidsAudience(context.viewer.audience) : titleVisible(context, title);

/** Whether the viewer may see a channel at this moment, whatever it shows. */
export function channelOpen({ viewer, now }: ReadContext, { kids, availability }: ReleaseChannel): boolean {
  if (isKidsAudience(viewer.audience) && !kids) return false;
  return !availability || availability.some((window) => isWithin(window, now));
}

/** Filters a season's episode ids down to those that exist and haven't expired. */
export const listedEpisodes = ({ release, now }: ReadContext, episodeIds: readonly string[]): string[] =>
  episodeIds.filter((id) => {
    const episode = entryOf(release.episodes, id);
    return episode !== undefined && isWithin({ until: episode.until }, now);
  });
