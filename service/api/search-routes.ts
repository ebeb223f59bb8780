/*
 * Serves search, suggestions and trending titles from the current release. Each route turns the
 * viewer in the reading context into the same set of limits, so that all three show a viewer the
 * same range of titles. Search also writes: it puts the query into the profile's recent searches,
 * which are kept newest first.
 */
import { brand } from "vyx-common/brand/pandovira";
import type { ReadContext } from "vyx-common/models/content";
import { searchLocal, suggestLocal, trendingLocal } from "vyx-common/models/search";
import { createReading } from "../content/reading";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import type { Profile } from "../state/records";

const MAX_RECENT = 10;

/** Drops what the viewer typed on the way to the query. */
function remember(profile: Profile, query: string, at: string) {
  // With "night f" as the new query, an earlier "Nig" is dropped, and so is an equal query, which
  // thus moves to the front. A longer earlier query stays: "nig" doesn't remove "night".
  const isOnTheWay = (earlier: string) => query.toLowerCase().startsWith(earlier.toLowerCase());
  const others = profile.recentSearches.filter((search) => !isOnTheWay(search.query));
  profile.recentSearches = [{ query, at }, ...others].slice(0, MAX_RECENT);
}

/**
 * The viewer's language is passed on as locale, because lang in a search is a filter that the
 * request may set.
 */
const readerOf = ({ viewer, now }: ReadContext) => {
  const { lang, audience, deviceClass, maxMaturityRank, blocked } = viewer;
  return { locale: lang, audience, deviceClass, maxMaturityRank, blocked, now };
};

export function searchRoutes(service: Service): Routes {
  const reading = createReading(service);
  return {
    "GET /v1/search": reading((context, { query }, profile) => {
      const asked = (name: string) => query.get(name) ?? undefined;
      // A year that is missing, zero or not a number becomes undefined, which means no filter:
      // Number("abc") is NaN, and NaN is falsy.
      const results = searchLocal(context.release, {
        ...readerOf(context),
        query: asked("q") ?? "",
        type: asked("type"),
        genre: asked("genre"),
        year: Number(asked("year")) || undefined,
        lang: asked("lang"),
        cursor: asked("cursor"),
      });
      // A request with a cursor continues an earlier search, so only the first page is remembered.
      if (profile && results.query && !asked("cursor")) {
        remember(profile, results.query, new Date(service.now()).toISOString());
      }
      return results;
    }),

    "GET /v1/search/suggest": reading((context, { query }) =>
      suggestLocal(context.release, { ...readerOf(context), query: query.get("q") ?? "" }),
    ),

    "GET /v1/search/trending": reading((context) => {
      const { code } = brand.territory;
      const regions = new Intl.DisplayNames(context.viewer.lang, { type: "region" });
      const trending = trendingLocal(context.release, readerOf(context));
      // Where the platform has no name for the region, the code itself is shown.
      return { ...trending, market: code, marketName: regions.of(code) ?? code };
    }),
  };
}
