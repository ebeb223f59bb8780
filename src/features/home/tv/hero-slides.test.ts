import "vyx-common/brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "vyx-common/i18n";
import type { HeroSlide } from "vyx-common/models/content";
import { slideHero, slideMovesOn, tvModernHeroLayout } from "./hero-slides";

const t = translator("en");

const slide = {
  card: { id: "pearl", name: "The Pearl Ledger", titleKind: "series", rating: "PG", genres: ["g"] },
  genreNames: { g: "Drama" },
  image: { url: "wide" },
  fade: 0.7,
} as unknown as HeroSlide;

it("makes a hero of a slide", () => {
  const params = { titleId: "pearl" };
  expect(slideHero({ ...slide, badge: "New" }, t, "A story.")).toEqual({
    eyebrow: "New",
    title: "The Pearl Ledger",
    meta: "Series · Drama",
    badges: ["PG"],
    synopsis: "A story.",
    image: { url: "wide" },
    primary: { label: "Play", target: { name: "Player", params } },
    secondary: { label: "Details", target: { name: "Title", params } },
    titleTarget: { name: "Title", params },
  });
});

it.each([
  ["one slide", { count: 1 }, false],
  ["another screen on top", { focused: false }, false],
  ["a key since the last tick", { keysNow: 4 }, false],
  ["a viewer who only looks", {}, true],
])("with %s, moves on: %s", (_, more, movesOn) => {
  expect(slideMovesOn({ count: 5, focused: true, keysAtLastTick: 3, keysNow: 3, ...more })).toBe(movesOn);
});

it("measures itself by the window", () => {
  expect(tvModernHeroLayout({ width: 1920 })).toMatchObject({
    art: { width: 1920, height: 1080 },
    railTop: 960,
    logo: { width: 520, height: 110 },
  });
  expect(tvModernHeroLayout({ width: 960 })).toMatchObject({
    art: { width: 960, height: 540 },
    railTop: 480,
    dot: 7,
    dotRadius: 2,
  });
  expect(tvModernHeroLayout({ width: 0 }).art.width).toBe(1920);
});
