import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import { matchCard } from "../../unused/matches/match-card";
import type { MatchItem } from "../service";
import { mergeLivePoll } from "./live-score";
import { liveMatch } from "./match.fixture";
import { matchDayLabel } from "./match-list";
import { matchMeta } from "./match-page";
import { matchRow } from "./match-row";

const en = translator("en");
const ar = translator("ar");

it.each([
  [{}, "2–1", "Creek Falcons v PRL, Live, 2–1, 66′, Group A, Lantern Park, Watch"],
  [
    { status: "full-time" },
    "2–1",
    "Creek Falcons v PRL, Full time, 2–1, Group A, Lantern Park, Match details",
  ],
  [{ status: "scheduled" }, "20:00", "Creek Falcons v PRL, 20:00, Group A, Lantern Park, Match details"],
  [{ status: "postponed", venue: "" }, "20:00", "Creek Falcons v PRL, 20:00, Group A, Match details"],
] as [Partial<MatchItem>, string, string][])("tells a match that is %o", (more, middle, label) => {
  expect(matchRow(liveMatch(more), "en", en)).toMatchObject({ middle, label });
});

it("puts each number beside its own team in Arabic, and speaks the home team's first", () => {
  const { middle, label } = matchRow(liveMatch(), "ar", ar);
  expect([middle, label.split("، ")[2]]).toEqual(["1–2", "2–1"]);
});

it.each([
  [{ live: true }, "1–0", "Live, 1–0, 12′, Final, Lantern Park, Watch live"],
  [{ status: "finished" }, "1–0", "Full time, 1–0, Final, Lantern Park, Full time"],
  [{}, "20:00", "Tue 10 Mar 20:00, Final, Lantern Park, Match details"],
])("tells a match of a stage that is %o", (more, middle, rest) => {
  const { home, away, kickoff, venue } = liveMatch();
  const score = { display: "1–0" };
  const match = {
    id: "m1",
    live: false,
    status: "",
    stage: "Final",
    score,
    clock: "12′",
    home,
    away,
    kickoff,
    venue,
  };
  expect(matchCard({ ...match, ...more }, "en", en)).toMatchObject({
    middle,
    label: `Creek Falcons v PRL, ${rest}`,
  });
});

it("names today's chip only", () => {
  const now = new Date("2026-03-09T21:00:00Z");
  expect(["2026-03-09", "2026-03-10"].map((day) => matchDayLabel(day, "en", en, now))).toEqual([
    "Mon 9 Mar",
    "Today · Tue 10 Mar",
  ]);
});

it("leaves out a time that isn't fixed", () => {
  const match = liveMatch({ matchday: 2 });
  expect(matchMeta(match, "en", en)).toBe("Group A · Matchday 2 · Tue 10 Mar, 20:00 GST (UTC+4)");
  expect(matchMeta({ ...match, timeTbc: true }, "en", en)).toBe("Group A · Matchday 2 · Tue 10 Mar");
  expect(matchMeta(match, "ar", ar)).not.toContain(",");
});

it("takes over what the service says of the match now", () => {
  const match = liveMatch();
  const score = { home: 2, away: 2 };
  const matches = [{ matchId: "m1", minute: 90, score, status: "full-time" as const }];
  expect(mergeLivePoll(match, "m1", { matches })).toEqual({
    ...match,
    clock: "90′",
    score,
    status: "full-time",
  });
  expect([{}, null, { matches: [] }].map((live) => mergeLivePoll(match, "m1", live))).toEqual([
    match,
    match,
    match,
  ]);
});
