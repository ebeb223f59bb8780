import { describe, expect, it, vi } from "vitest";
import { artVariant, both, emptyRelease, film } from "./release.fixture";
import { validateRelease, validateReleaseInSlices } from "./validate-release";

type Path = readonly (string | number)[];

/** The release with one value replaced, or taken out when there is no value. */
function withValue(release: unknown, path: Path, value?: unknown): unknown {
  const copy = structuredClone(release);
  let parent = copy as Record<string | number, unknown>;
  for (const part of path.slice(0, -1)) parent = parent[part] as typeof parent;
  const last = path.at(-1) as string;
  if (value === undefined) delete parent[last];
  else parent[last] = value;
  return copy;
}

const section = { id: "sec_1", type: "rail", title: both("All"), of: "title", items: ["ttl_1"] } as const;

const release = emptyRelease({
  titles: {
    ttl_1: film("One", { art: { poster2x3: "art_1" }, year: 0, genres: ["gone"], people: ["gone"] }),
  },
  series: { ttl_1: { seasons: [{ id: "ssn_1", num: 1, name: both("Season 1"), eps: ["gone"] }] } },
  episodes: {
    epi_1: {
      series: "gone",
      season: 1,
      num: 1,
      name: both("Pilot"),
      sec: 60,
      art: { still16x9: "art_1" },
      stream: { hls: "http://media.test/a.m3u8", chapters: [{ at: 0, name: both("Start") }] },
    },
  },
  channels: {
    chn_1: {
      num: 1,
      name: both("News"),
      kids: false,
      art: {},
      restricted: false,
      availability: [{ from: "2026-01-01T00:00:00.5+04:00" }],
    },
  },
  people: { per_1: { name: both("Ann"), roles: [] } },
  genres: { drama: { name: both("Drama"), art: {} } },
  shorts: { sht_1: { name: both("Clip"), sec: 9, hls: "https://media.test/c.m3u8", art: {}, title: "gone" } },
  screens: {
    "home|adult|tv": [
      {
        ...section,
        itemsAr: ["gone"],
        slides: [{ titleId: "ttl_1", image: "art_1", fade: 0, framing: { x: 0, y: 1, zoom: 3 } }],
      },
      { id: "sec_2", type: "continue", title: both("Go on"), personal: true, row: "continue" },
      { ...section, id: "sec_3", type: "top10", ranks: [1] },
    ],
  },
  guide: {
    tz: "",
    from: "2026-03-01T00:00:00Z",
    to: "2026-03-08T00:00:00Z",
    channels: {
      gone: [
        {
          id: "prg_1",
          start: "2026-03-01T00:00:00Z",
          end: "2026-03-01T01:00:00Z",
          name: both("Now"),
          live: true,
          startOver: false,
          catchUp: 0,
        },
      ],
    },
  },
  art: { art_1: { original: { ...artVariant("https://media.test:8443/a"), alt: { en: "A" } } } },
  search: { titles: { ttl_1: { en: ["one"], ar: [] } }, people: {}, genres: {} },
});

const section0: Path = ["screens", "home|adult|tv", 0];
const top10: Path = ["screens", "home|adult|tv", 2];
const variant: Path = ["art", "art_1", "original"];

describe("what is accepted", () => {
  it("takes a whole release, an empty one, and fields it doesn't know", () => {
    expect(validateRelease(release)).toEqual({ ok: true, errors: [] });
    expect(validateRelease(emptyRelease()).ok).toBe(true);
    expect(validateRelease(withValue(release, ["titles", "ttl_1", "later"], null)).ok).toBe(true);
  });

  it.each<[string, Path, unknown]>([
    ["an id of 128 characters", ["titles", `a${"._:-".repeat(31)}bcd`], film("Long")],
    ["an id that every object knows", ["titles", "constructor"], film("Constructor")],
    ["a loopback art URL", [...variant, "url"], "http://127.0.0.1:5190/"],
    ["a text without characters", ["titles", "ttl_1", "rating"], ""],
    ["a negative year", ["titles", "ttl_1", "year"], -4],
    ["11 items in a rail", [...section0, "items"], Array(11).fill("ttl_1")],
  ])("takes %s", (_, path, value) => {
    expect(validateRelease(withValue(release, path, value)).errors).toEqual([]);
  });
});

describe("what is refused", () => {
  it.each<[Path, unknown, ...string[]]>([
    [["titles", "ttl_1", "name"], undefined, "titles.ttl_1.name: missing"],
    [["titles", "ttl_1", "name", "ar"], undefined, "titles.ttl_1.name.ar: missing"],
    [["titles", "ttl_1", "name", "ar"], "", "titles.ttl_1.name.ar: expected a non-empty string"],
    [["titles", "ttl_1", "until"], null, "titles.ttl_1.until: expected a date-time"],
    [["titles", "ttl_1", "min"], 0, "titles.ttl_1.min: expected a whole number of at least 1"],
    [["titles", "ttl_1", "mat"], 6, "titles.ttl_1.mat: expected a whole number from 0 to 5"],
    [["titles", "ttl_1", "year"], 1.5, "titles.ttl_1.year: expected a whole number"],
    [["titles", "ttl_1", "kind"], "show", "titles.ttl_1.kind: expected one of film, series, special"],
    [["titles", "ttl_1", "kids"], 1, "titles.ttl_1.kids: expected true or false"],
    [["titles", "ttl_1", "genres"], ["a b"], "titles.ttl_1.genres[0]: expected an id"],
    [["titles"], [], "titles: expected a map"],
    [
      ["titles", "a b"],
      { ...film("x"), rating: 3 },
      "titles.a b: the key is not an id",
      "titles.a b.rating: expected a string",
    ],
    [["channels", "chn_1", "availability"], [], "channels.chn_1.availability: expected at least 1 entries"],
    [
      ["episodes", "epi_1", "stream", "hls"],
      "file:///a",
      "episodes.epi_1.stream.hls: expected an http or https URL",
    ],
    [["art", "art_1"], {}, "art.art_1: expected at least 1 entries"],
    [
      [...section0, "slides", 0, "fade"],
      1.5,
      "screens.home|adult|tv[0].slides[0].fade: expected a number from 0 to 1",
    ],
    [
      [...section0, "personal"],
      false,
      "screens.home|adult|tv[0].personal: expected true",
      "screens.home|adult|tv[0].row: missing",
    ],
    [
      [...top10, "ranks"],
      "1",
      "screens.home|adult|tv[2].ranks: expected a list",
      "screens.home|adult|tv[2].ranks: a top10 section needs its ranks",
    ],
    [[...top10, "ranks"], undefined, "screens.home|adult|tv[2].ranks: a top10 section needs its ranks"],
    [
      [...top10, "items"],
      Array(11).fill("ttl_1"),
      "screens.home|adult|tv[2].items: expected at most 10 entries",
    ],
  ])("tells of %j = %j", (path, value, ...errors) => {
    expect(validateRelease(withValue(release, path, value))).toEqual({ ok: false, errors });
  });

  it.each([
    "2026-01-01 00:00:00Z",
    "2026-01-01T00:00Z",
    "2026-01-01T00:00:00z",
    "2026-01-01T00:00:00",
    "2026-13-01T00:00:00Z",
    "2026-01-00T00:00:00Z",
    "2026-01-01T25:00:00Z",
    "2026-01-01T00:00:00+04:60",
  ])("refuses the date-time %s, whatever the engine makes of it", (builtAt) => {
    const parse = vi.spyOn(Date, "parse").mockReturnValue(0);
    const { errors } = validateRelease({ ...release, builtAt });
    parse.mockRestore();
    expect(errors).toEqual(["builtAt: expected a date-time"]);
  });

  it.each([
    "http://10.0.2.2:5190/a.webp",
    "https://media.test",
    "ftp://media.test/a",
    "https://media.test/a b",
  ])("refuses the art URL %s", (url) =>
    expect(validateRelease(withValue(release, [...variant, "url"], url)).errors).toEqual([
      "art.art_1.original.url: expected an absolute https or loopback http URL",
    ]),
  );

  it("refuses a digest in capitals and an id of 129 characters", () => {
    expect(validateRelease(withValue(release, [...variant, "sha256"], "AB".repeat(32))).ok).toBe(false);
    expect(validateRelease(withValue(release, ["genres", "a".repeat(129)], { name: both("x") })).ok).toBe(
      false,
    );
  });
});

describe("the report", () => {
  it("looks no further than a wrong kind of document or schema", () => {
    expect(validateRelease([]).errors).toEqual(["release: expected an object"]);
    expect(validateRelease({ schema: "1" }).errors).toEqual(["schema: expected version 1"]);
    expect(validateRelease({ schema: 2 }).errors).toEqual(["schema: expected version 1"]);
  });

  it("names the missing fields in the document's order", () => {
    const fields =
      "v env builtAt titles series episodes channels people genres shorts screens guide art search";
    expect(validateRelease({ schema: 1 }).errors).toEqual(
      fields.split(" ").map((field) => `${field}: missing`),
    );
  });

  it("keeps the first 100 errors", () => {
    const ids = Array.from({ length: 150 }, (_, i) => `ttl_${i}`);
    const titles = Object.fromEntries(ids.map((id) => [id, { ...film(id), kind: "show" }]));
    const { ok, errors } = validateRelease({ ...release, titles });
    expect(ok).toBe(false);
    expect(errors).toEqual(
      ids.slice(0, 100).map((id) => `titles.${id}.kind: expected one of film, series, special`),
    );
  });

  it("checks references once the structure is clean", () => {
    const dangling = emptyRelease({
      titles: { ttl_1: film("One", { art: { logo: "art_2" } }) },
      screens: {
        "home|adult|tv": [
          {
            ...section,
            items: ["ttl_1", "toString"],
            slidesAr: [{ titleId: "ttl_9", image: "art_3", logo: "art_4" }],
          },
        ],
      },
    });
    expect(validateRelease(dangling).errors).toEqual([
      'screens.home|adult|tv[0].items[1]: no title "toString"',
      'screens.home|adult|tv[0].slidesAr[0].titleId: no title "ttl_9"',
      'screens.home|adult|tv[0].slidesAr[0].image: no image "art_3"',
      'screens.home|adult|tv[0].slidesAr[0].logo: no image "art_4"',
      'titles.ttl_1.art.logo: no image "art_2"',
    ]);
    expect(validateRelease({ ...dangling, v: -1 }).errors).toEqual([
      "v: expected a whole number of at least 0",
    ]);
  });
});

it("comes to the same verdict in slices, letting other work in between", async () => {
  const titles = Object.fromEntries(Array.from({ length: 400 }, (_, i) => [`ttl_${i}`, film(`${i}`)]));
  const document = { ...release, titles, v: "7" };
  let now = 0;
  let pauses = 0;
  const clock = {
    now: () => (now += 5),
    every: () => () => {},
    after(_: number, run: () => void) {
      pauses += 1;
      queueMicrotask(run);
      return () => {};
    },
  };
  expect(await validateReleaseInSlices(document, clock)).toEqual(validateRelease(document));
  expect(pauses).toBeGreaterThan(2);
});
