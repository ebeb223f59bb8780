import "../brand/pandovira";
import { describe, expect, it } from "vitest";
import { translator } from "../i18n";
import type { LiveNow } from "../models/content";
import type { MatchItem } from "../models/service";
import { livePill } from "./live-pill";

const t = translator("en");

const match = (matchId: string, more: Partial<MatchItem> = {}): MatchItem => ({
  matchId,
  titleId: `title-${matchId}`,
  status: "live",
  kickoff: "",
  home: { name: "Oman", code: "OMA" },
  away: { name: "Qatar", code: "QAT" },
  score: { home: 0, away: 0 },
  clock: "12′",
  group: "A",
  venue: "",
  ...more,
});

const live = (more: Partial<LiveNow>): LiveNow => ({ now: "", matches: [], channels: [], ...more });

const channel = (onNow: object) => ({ id: "ch1", name: "Sahil", onNow }) as LiveNow["channels"][number];

it("shows a match on the channel that carries it, as the live state has it", () => {
  const onNow = { live: true, state: "now", titleId: "title-a" };
  const state = live({
    matches: [{ matchId: "a", status: "live", minute: 67, score: { home: 2, away: 1 } }],
    channels: [channel({ ...onNow, state: "later" }), channel(onNow)],
  });
  expect(livePill([match("a", { status: "scheduled", score: undefined })], state, t)).toEqual({
    matchId: "a",
    badge: "Live",
    line: "Oman 2–1 Qatar",
    detail: "Sahil · 67′",
    label: "Live, Oman 2–1 Qatar, Sahil · 67′",
    target: { name: "Player", params: { titleId: "ch1" }, extra: { live: 1 } },
  });
});

it("leads to the match itself when no channel carries it", () => {
  const pill = livePill([match("a")], undefined, t);
  expect(pill).toMatchObject({ detail: "12′", target: { name: "Player", params: { titleId: "title-a" } } });
  expect(pill?.target).not.toHaveProperty("extra");
  expect(livePill([match("a", { clock: undefined })], undefined, t)?.label).toBe("Live, Oman 0–0 Qatar");
});

describe("passes over", () => {
  it.each([
    ["a match that can't be watched", { titleId: undefined }],
    ["a match without a score", { score: undefined }],
    ["a match that is over", { status: "full-time" }],
  ] as const)("%s", (_, more) => {
    expect(livePill([match("a", more), match("b")], undefined, t)?.matchId).toBe("b");
    expect(livePill([match("a", more)], undefined, t)).toBeNull();
  });

  it("a match that the live state says has ended", () => {
    const state = live({ matches: [{ matchId: "a", status: "full-time" }] });
    expect(livePill([match("a")], state, t)).toBeNull();
  });
});
