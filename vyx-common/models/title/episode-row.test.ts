import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import type { EpisodeEntry } from "../content";
import { episodeRow } from "./episode-row";
import { episode } from "./title.fixture";

const row = (more: Partial<EpisodeEntry>) => episodeRow(episode(3, more), "e3", "en", translator("en"));

const plays = (startSec?: number) => ({
  target: {
    name: "Player",
    params: { titleId: "e3" },
    ...(startSec !== undefined && { extra: { startSec, isDue: true } }),
  },
});

it.each<[Partial<EpisodeEntry>, object]>([
  [{ durationSec: 20 }, { meta: "1 min", ...plays() }],
  [{ state: "watched" }, { meta: "45 min · Watched", progress: 100, ...plays() }],
  [
    { state: "in-progress", progress: { positionSec: 900, durationSec: 2700 } },
    { meta: "45 min · 30 min left", progress: 33, ...plays(900) },
  ],
  [{ state: "in-progress" }, { meta: "45 min", ...plays() }],
])("offers an episode with %o", (more, view) => {
  expect(row(more)).toEqual({
    id: "e3",
    number: 3,
    title: "3. Part 3",
    state: more.state ?? "unwatched",
    current: true,
    label: "Play episode 3, Part 3",
    ...view,
  });
});

it.each<[Partial<EpisodeEntry>, string, string]>([
  [{ state: "upcoming" }, "45 min", "3. Part 3"],
  [
    { available: false, availableFrom: "2026-03-12T12:00:00Z" },
    "Arrives Thu 12 Mar",
    "Episode 3, Part 3, arrives Thu 12 Mar",
  ],
])("only announces an episode with %o", (more, meta, label) => {
  const view = row({ state: "upcoming", ...more });
  expect(view).toMatchObject({ meta, label });
  expect(view).not.toHaveProperty("target");
  expect(view).not.toHaveProperty("progress");
});
