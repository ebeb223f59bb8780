import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import type { SeasonPage, TitlePage } from "../content";
import { primaryAction } from "./primary-action";
import { episode, film, seasonPage, titlePage } from "./title.fixture";

const upcoming = episode(1, { available: false });
const stopped = { positionSec: 600, durationSec: 630 };

it.each<[string, Partial<TitlePage>, SeasonPage | undefined, string, string, boolean?]>([
  ["a film", film, undefined, "Play", "t1"],
  ["a series before its season is known", {}, undefined, "Play S1 E1", "t1"],
  ["the first episode that is out", {}, seasonPage(1, [upcoming, episode(2)]), "Play S1 E2", "e2", true],
  [
    "a series again that has been watched",
    {},
    seasonPage(1, [episode(1, { state: "watched" })]),
    "Play S1 E1",
    "e1",
  ],
  ["a season of which nothing is out", {}, seasonPage(1, [upcoming]), "Play S1 E1", "t1"],
  ["another season than the first", {}, seasonPage(2, [episode(2)]), "Play S1 E1", "t1"],
])("plays %s", (_, more, season, label, titleId, isDue) => {
  const action = primaryAction(titlePage(more), season, translator("en"));
  const target = { name: "Player", params: { titleId }, ...(isDue && { extra: { isDue } }) };
  expect(action).toEqual({ kind: "play", label, target });
});

it.each([
  [{}, {}, "Resume", "t1"],
  [{}, { episodeId: "e2", seasonNumber: 2, episodeNumber: 3 }, "Resume S2 E3", "e2"],
  [film, { episodeId: "e2" }, "Resume", "e2"],
])("resumes %o at %o", (more, at, label, titleId) => {
  const action = primaryAction(
    titlePage({ ...more, resume: { ...stopped, ...at } }),
    undefined,
    translator("en"),
  );
  expect(action).toEqual({
    kind: "resume",
    label,
    target: { name: "Player", params: { titleId }, extra: { startSec: 600, isDue: true } },
    progress: { percent: 95, left: "1 min left" },
    startOver: { name: "Player", params: { titleId }, extra: { startSec: 0 } },
  });
});
