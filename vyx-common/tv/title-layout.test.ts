import "../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../i18n";
import type { TitlePage } from "../models/content";
import { episode, film, seasonPage, titlePage } from "../models/title/title.fixture";
import { titleSelect, tvEpisodes, tvTitleLayout } from "./title-layout";

const t = translator("en");
const options = { inList: false, locale: "en", t } as const;

const silent: Partial<TitlePage> = { ...film, audioTracks: ["ar"], subtitles: [] };
const resume = { episodeId: "e2", seasonNumber: 2, episodeNumber: 1, positionSec: 60, durationSec: 120 };
const trailer = { name: "Player", params: { titleId: "trailer" } } as const;

it.each([
  [silent, {}, ["play", "myList"]],
  [{ ...silent, subtitles: ["en"] }, {}, ["play", "myList", "tracks"]],
  [{ ...silent, seasons: titlePage().seasons }, { trailer }, ["play", "trailer", "myList"]],
  [{ resume }, {}, ["play", "startOver", "episodes", "myList", "tracks"]],
  [{ resume }, { startOver: false }, ["play", "episodes", "myList", "tracks"]],
])("offers a title with %o and %o the actions %o", (more, extra, ids) => {
  const { actions } = tvTitleLayout(titlePage(more), { ...options, ...extra });
  expect(actions.map(({ id }) => id)).toEqual(ids);
});

it("sorts the seasons and begins with the one in which the viewer stopped", () => {
  const layout = tvTitleLayout(titlePage({ seasons: titlePage().seasons.toReversed(), resume }), options);
  expect(layout.seasons).toEqual([
    { number: 1, label: "Season 1" },
    { number: 2, label: "Season 2" },
  ]);
  expect(layout).toMatchObject({ initialSeason: 2, resume: { percent: 50 } });
});

it("says what a press means", () => {
  const layout = tvTitleLayout(titlePage(), options);
  expect(titleSelect(layout, "play")).toEqual({ kind: "navigate", target: layout.actions[0]?.target });
  expect(titleSelect(layout, "myList")).toEqual({ kind: "toggleList" });
  expect(titleSelect(layout, "tracks")).toEqual({ kind: "tracks" });
  expect(titleSelect(layout, "trailer")).toBeUndefined();
});

it("finds the card of the episode in which the viewer stopped", () => {
  const season = seasonPage(1, [episode(1), episode(2)]);
  expect(tvEpisodes(season, "e2", "en", t)).toMatchObject({ current: 1, cards: [{}, { current: true }] });
  expect(tvEpisodes(season, "other", "en", t).current).toBe(0);
  expect(tvEpisodes(undefined, "e2", "en", t)).toEqual({ cards: [], current: 0 });
});
