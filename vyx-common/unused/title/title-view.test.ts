import "../../brand/pandovira";
import { describe, expect, it } from "vitest";
import { type Locale, translator } from "../../i18n";
import type { TitleItem, TitlePage } from "../../models/content";
import { episode, film, seasonPage, titlePage } from "../../models/title/title.fixture";
import { buildTitleView, type TitleViewSources } from "./title-view";

function view(more: Partial<TitlePage> = {}, sources: Partial<TitleViewSources> = {}, locale: Locale = "en") {
  const t = translator(locale);
  return buildTitleView({ page: titlePage(more), seasonEpisodes: new Map(), locale, t, ...sources });
}

it("shows what the page has", () => {
  const page = {
    synopsis: "  Boats. ",
    availableUntil: "2026-03-12T12:00:00Z",
    artwork: { poster2x3: { url: "/poster" }, logo: { url: "/logo" } },
  };
  expect(view(page)).toMatchObject({
    hero: { kind: "logo", url: "/logo", alt: "Harbour", image: { url: "/poster" } },
    meta: "2024 · Drama · 2 seasons",
    synopsis: "Boats.",
    languages: "Audio: Arabic, English · Subtitles: DE",
    details: [
      { key: "rating", value: "PG" },
      { key: "genres", value: "Drama, Crime" },
      { key: "audio", value: "Arabic, English" },
      { key: "subtitles", value: "DE" },
      { key: "available", value: "Thu 12 Mar" },
    ],
    myList: { inList: false, action: "Add Harbour to My list" },
  });
  expect(view({}, {}, "ar").details[1]?.value).toBe("Drama، Crime");
});

it("leaves out what the page lacks", () => {
  const bare = {
    ...film,
    year: undefined,
    runtimeMin: 0,
    genres: [],
    genreNames: [],
    audioTracks: [],
    subtitles: [],
    synopsis: " ",
  };
  const shown = view(bare);
  expect(shown.meta).toBe("");
  expect(shown.details.map(({ key }) => key)).toEqual(["rating"]);
  expect(shown.hero).toEqual({ kind: "text" });
  for (const part of ["synopsis", "languages", "tagline"]) expect(shown).not.toHaveProperty(part);
});

describe("seasons", () => {
  const seasonEpisodes = new Map([
    [1, seasonPage(1, [episode(1)])],
    [2, seasonPage(2, [episode(1), episode(2)])],
  ]);
  const resume = { episodeId: "e2", positionSec: 1, durationSec: 2 };

  it.each([
    [{ ...resume, seasonNumber: 2 }, undefined, 2, 2],
    [{ ...resume, seasonNumber: 9 }, undefined, 1, 1],
    [{ ...resume, seasonNumber: 2 }, 1, 1, 1],
    [undefined, 3, undefined, 0],
  ])("with the resume point %o and %s chosen shows season %s", (point, season, shown, count) => {
    const { seasons, episodes } = view({ resume: point }, { seasonEpisodes, season });
    expect(seasons.find(({ selected }) => selected)?.number).toBe(shown);
    expect(episodes).toHaveLength(count);
  });
});

it("relates other titles under the names of the page's genres", () => {
  const item = (id: string, more: Partial<TitleItem>): TitleItem => ({
    ...titlePage(),
    id,
    artwork: { hero16x9: { url: "/wide" } },
    ...more,
  });
  const items = [item("t1", {}), item("t2", { genres: ["comedy", "crime"] })];
  expect(view({}, { related: { titleId: "t1", items } }).related).toEqual([
    {
      id: "t2",
      title: "Harbour",
      meta: "Series · Crime",
      image: { url: "/wide" },
      target: { name: "Title", params: { titleId: "t2" } },
    },
  ]);
});
