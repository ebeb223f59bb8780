import { localDate } from "vyx-common/i18n";
import type { MatchItem, MatchList } from "vyx-common/models/service";
import { contentNow } from "../content/content-time";
import { languageOf } from "../content/viewer";
import { notFound, ok } from "../http/answer";
import type { Routes } from "../http/router";
import { currentMatches } from "../matches/current-matches";
import type { Service } from "../service";

const DAYS_OFFERED = 7;

/** The schedule runs from today on, the results back from today. */
function matchList(
  matches: readonly MatchItem[],
  today: string,
  view: string | null,
  date: string | null,
): MatchList {
  const listed = matches.filter((match) => view !== "results" || match.status === "full-time");
  const days = [...new Set(listed.map((match) => localDate(match.kickoff)))].sort();
  const offered = view === "results" ? days.reverse() : days.filter((day) => day >= today);
  const shown = date ?? offered[0] ?? today;
  return {
    date: shown,
    days: offered.slice(0, DAYS_OFFERED),
    matches: listed.filter((match) => localDate(match.kickoff) === shown),
  };
}

export const matchRoutes = (service: Service): Routes => ({
  "GET /v1/matches": ({ query, headers }) => {
    const today = localDate(contentNow(service));
    return ok(
      matchList(currentMatches(service, languageOf(headers)), today, query.get("view"), query.get("date")),
    );
  },

  "GET /v1/matches/:id": ({ params, headers }) => {
    const matches = currentMatches(service, languageOf(headers));
    const match = matches.find(({ matchId }) => matchId === params.id);
    if (!match) return notFound();
    const alsoOn = matches.filter((other) => other !== match && other.status === "live" && other.titleId);
    return ok({ ...match, alsoOn });
  },
});
