import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import type { PersonalRowItem } from "../content";
import { cardFor, leftLabel } from "./my-stuff-card";

const t = translator("en");

const film: PersonalRowItem = {
  kind: "title",
  id: "film",
  titleKind: "film",
  name: "The Harbour",
  rating: "12",
  maturityRank: 2,
  kidsSafe: false,
  runtimeMin: 52,
  genres: ["drama"],
  artwork: { hero16x9: { url: "wide" }, poster2x3: { url: "poster" } },
};
const series: PersonalRowItem = { ...film, id: "series", titleKind: "series" };
const episode = { id: "e5", seasonNumber: 2, number: 5, name: "Ebb" };
const begun = { positionSec: 600, durationSec: 3000 };

it.each([
  ["list", film, { meta: "Film · 52 min · 12", image: { url: "poster" }, target: { name: "Title" } }],
  ["list", series, { meta: "Series", label: "The Harbour, Series" }],
  ["continue", film, { meta: "Film · 52 min · 12", image: { url: "wide" }, target: { name: "Title" } }],
  [
    "continue",
    { ...series, episode, progress: begun },
    {
      meta: "S2 E5 · Ebb",
      progress: 20,
      left: "40 min left",
      label: "The Harbour, S2 E5 · Ebb, 40 min left",
      target: { name: "Player", params: { titleId: "e5" }, extra: { startSec: 600 } },
    },
  ],
  [
    "continue",
    { ...series, progress: { ...begun, durationSec: 0, percent: 120 } },
    { meta: "Series", progress: 120, target: { params: { titleId: "series" } } },
  ],
  ["continue", { ...film, progress: { positionSec: 9, durationSec: 0 } }, { progress: 0 }],
  // A kind that only a newer service knows.
  ["list", { ...series, titleKind: "concert" }, { meta: "Special" }],
  ["continue", { ...series, titleKind: "concert", progress: begun }, { meta: "Special", progress: 20 }],
  [
    "history",
    { ...series, episode, progress: begun, finishedAt: "2026-03-09T21:30:00Z" },
    { meta: "S2 E5 · Finished Tue 10 Mar", target: { name: "Title" } },
  ],
  ["history", film, { meta: "Film" }],
] as const)("draws an entry of %s", (tab, item, card) => {
  const drawn = cardFor(item as PersonalRowItem, tab, "en", t);
  expect(drawn).toMatchObject(card);
  expect("progress" in drawn).toBe("progress" in card);
});

it.each([
  [{ positionSec: 0, durationSec: 59 * 60 }, "59 min left"],
  [{ positionSec: 0, durationSec: 59 * 60 + 10 }, "1h 0m left"],
  [{ positionSec: 90, durationSec: 60 }, "1 min left"],
  [{ positionSec: 0, durationSec: 600, minutesLeft: 0 }, "1 min left"],
  [{ positionSec: 0, durationSec: 600, minutesLeft: 125 }, "2h 5m left"],
])("says of %o that there are %s", (progress, left) => {
  expect(leftLabel({ ...film, progress }, t)).toBe(left);
});
