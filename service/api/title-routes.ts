/*
 * Serves a title page, the episodes of a season and the related titles. The views come from the
 * release and are the same for guests; with a profile, the first two are completed with its marks
 * and progress. This is done on copies, so nothing personal gets into the objects that the views
 * return.
 */
import {
  type EpisodeEntry,
  type ReadContext,
  relatedView,
  seasonView,
  type TitlePage,
  titleView,
} from "vyx-common/models/content";
import type { MarkKind } from "vyx-common/models/local-first";
import { createReading } from "../content/reading";
import type { Routes } from "../http/router";
import { resumePoints } from "../rows/resume-point";
import type { Service } from "../service";
import type { Profile } from "../state/records";

function withMarks(page: TitlePage, context: ReadContext, profile: Profile): TitlePage {
  const point = resumePoints(context, profile).find(({ titleId }) => titleId === page.id);
  // A mark that was taken off can still have an entry, so its presence isn't enough and the in
  // flag decides.
  const isIn = (kind: MarkKind) => profile.marks[kind][page.id]?.in ?? false;
  // Zero stands for a mark that was never set, and it is the base version on which a first change
  // is made.
  const version = (kind: MarkKind) => profile.marks[kind][page.id]?.version ?? 0;
  // The defaults let this line work without a resume point; resume is then left out of the page
  // altogether. A point without an episode gives the position alone.
  const { episode, positionSec = 0, durationSec = 0 } = point ?? {};
  return {
    ...page,
    ...(point && {
      resume: {
        positionSec,
        durationSec,
        ...(episode && {
          episodeId: episode.id,
          seasonNumber: episode.seasonNumber,
          episodeNumber: episode.number,
        }),
      },
    }),
    inMyList: isIn("myList"),
    favourite: isIn("favourite"),
    liked: isIn("like"),
    versions: { myList: version("myList"), favourite: version("favourite"), like: version("like") },
  };
}

function withProgress(episode: EpisodeEntry, profile: Profile): EpisodeEntry {
  const progress = profile.progress[episode.id];
  // Progress that was removed counts as never begun, although its entry is still there.
  if (!progress || progress.removed) return episode;
  // This comes before the position is read, so a finished episode is marked as watched and gets no
  // progress of its own.
  if (progress.finished) return { ...episode, state: "watched" };
  const { positionSec, durationSec } = progress;
  return { ...episode, state: "in-progress", progress: { positionSec, durationSec } };
}

export function titleRoutes(service: Service): Routes {
  const reading = createReading(service);
  return {
    "GET /v1/titles/:id": reading((context, { params }, profile) => {
      const page = titleView(context, params.id ?? "");
      // A title that isn't found goes back as it is, and no marks are looked up for it.
      return page && profile ? withMarks(page, context, profile) : page;
    }),

    "GET /v1/titles/:id/seasons/:number/episodes": reading((context, { params }, profile) => {
      const season = seasonView(context, params.id ?? "", Number(params.number));
      if (!season || !profile) return season;
      return { ...season, episodes: season.episodes.map((episode) => withProgress(episode, profile)) };
    }),

    "GET /v1/titles/:id/related": reading((context, { params }) => relatedView(context, params.id ?? "")),
  };
}
