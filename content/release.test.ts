import { describe, expect, test } from "vitest";
import { createAvailability } from "vyx-common/models/availability";
import type { ContentRelease } from "vyx-common/models/content";
import { createContentSource, validateRelease } from "vyx-common/models/content";
import { createLocalSearch, NO_FILTERS } from "vyx-common/models/search";
import { sha256 } from "./ids";
import { NEXT } from "./next-edition";
import { builtInPictures, nextPictures } from "./pictures";
import { BUILT_IN, buildRelease, type ReleaseArt } from "./release";

const DAY = "2026-03-10";

const undrawn = (pictures: ReturnType<typeof builtInPictures>): ReleaseArt =>
  Object.fromEntries(
    pictures.map(({ id, variants }) => [
      id,
      Object.fromEntries(
        variants.map((variant) => [
          variant,
          {
            url: `http://localhost:5190/${id}/${variant}`,
            sha256: sha256(id + variant),
            w: 1,
            h: 1,
            bytes: 1,
          },
        ]),
      ),
    ]),
  );

const builtIn = buildRelease(BUILT_IN, DAY, undrawn(builtInPictures()));
const next = buildRelease(NEXT, DAY, undrawn([...builtInPictures(), ...nextPictures()]));

/** The references that validation leaves alone. */
function danglingReferences(release: ContentRelease): string[] {
  const { titles, series, episodes, channels, genres, shorts, screens, guide } = release;
  const tables = { title: titles, episode: episodes, genre: genres, channel: channels, short: shorts };
  const missing = (table: object, ids: readonly (string | undefined)[]) =>
    ids.filter((id): id is string => id !== undefined && !Object.hasOwn(table, id));
  return [
    ...Object.values(titles).flatMap((title) => missing(genres, title.genres)),
    ...missing(titles, Object.keys(series)),
    ...Object.values(series).flatMap(({ seasons }) => seasons.flatMap(({ eps }) => missing(episodes, eps))),
    ...missing(titles, [...Object.values(episodes).map((episode) => episode.series)]),
    ...missing(titles, [...Object.values(shorts).map((short) => short.title)]),
    ...missing(channels, Object.keys(guide.channels)),
    ...Object.values(guide.channels).flatMap((slots) =>
      missing(
        titles,
        slots.map(({ title }) => title),
      ),
    ),
    ...Object.values(screens)
      .flat()
      .flatMap((section) => (section.personal ? [] : missing(tables[section.of], section.itemsAr ?? []))),
  ];
}

describe.each([
  ["built-in", builtIn],
  ["next", next],
])("the %s release", (_, release) => {
  test("is accepted by the rules that devices hold it to", () => {
    expect(validateRelease(release).errors).toEqual([]);
  });

  test("names nothing that it lacks", () => {
    expect(danglingReferences(release)).toEqual([]);
  });

  test("carries exactly the pictures that its records and slides draw", () => {
    const drawn = new Set<string>();
    for (const table of [
      release.titles,
      release.episodes,
      release.channels,
      release.genres,
      release.shorts,
    ]) {
      for (const { art } of Object.values(table)) for (const id of Object.values(art ?? {})) drawn.add(id);
    }
    expect(Object.keys(release.art).sort()).toEqual([...drawn].sort());
  });
});

test("the same day gives the same document", () => {
  expect(JSON.stringify(buildRelease(BUILT_IN, DAY, undrawn(builtInPictures())))).toBe(
    JSON.stringify(builtIn),
  );
});

test("a guest without any server finds something everywhere", async () => {
  const clock = { now: () => Date.parse(`${DAY}T21:30:00Z`) };
  const viewer = () =>
    ({ audience: "signed-out", deviceClass: "tv", platform: "androidtv", lang: "en" }) as const;
  const source = createContentSource({ release: () => builtIn, viewer, clock });
  for (const [screen, sections] of [
    ["home", 6],
    ["live", 4],
    ["search-browse", 4],
  ] as const) {
    expect((await source.getScreen(screen, {})).sections, screen).toHaveLength(sections);
  }
  const live = await source.getLive();
  expect(live.channels.filter(({ onNow, next }) => onNow && next)).toHaveLength(14);
  expect((await source.getGuide()).needsApi).toEqual([]);
  const availability = createAvailability({});
  const content = { active: () => builtIn };
  const search = createLocalSearch({ content, viewer, clock, availability, whenIdle: (work) => work() });
  expect(search.results("pearl", NO_FILTERS)?.groups[0]?.items[0]?.name).toBe("The Pearl Ledger");
  expect(search.trending()?.items).toHaveLength(10);
});

test("the youngest see only what suits them", () => {
  const [, all] = builtIn.screens["kids-home|kids-0-4|tv"] ?? [];
  const shown = all && !all.personal ? all.items : [];
  expect(shown).toHaveLength(6);
  expect(shown.every((id) => builtIn.titles[id]?.kids && builtIn.titles[id]?.mat === 0)).toBe(true);
});

test("the next release's home has a row of every kind", () => {
  const sections = next.screens["home|adult|tv"] ?? [];
  expect(new Set(sections.map(({ type }) => type))).toEqual(
    new Set(["hero", "chips", "continue", "rail", "top10", "live-now", "because", "shorts", "channels"]),
  );
  expect(Math.max(...sections.map((section) => (section.personal ? 0 : section.items.length)))).toBe(60);
});
