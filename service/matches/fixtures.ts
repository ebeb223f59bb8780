import type { ContentLanguage, ContentRelease, GuideSlot } from "vyx-common/models/content";
import type { MatchItem, MatchScore, MatchStatus } from "vyx-common/models/service";
import { PAIRINGS } from "./teams";

const TOURNAMENT = "Lantern Cup:";
const MINUTE_MS = 60_000;
const PRE_MATCH_MIN = 15;
const HALF_MIN = 45;
const BREAK_MIN = 15;
const PLAYED_MIN = 2 * HALF_MIN + BREAK_MIN;
const CHANCES = 5;

/** A match, and the channel that shows it. */
export type Fixture = MatchItem & { channelId?: string };

/** Random numbers that are the same for a match at every request. */
function randomOf(seed: string): () => number {
  let state = [...seed].reduce((hash, character) => (hash * 31 + character.charCodeAt(0)) >>> 0, 7);
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
}

function minuteOf(elapsedMin: number): number {
  if (elapsedMin < HALF_MIN + BREAK_MIN) return Math.min(HALF_MIN, elapsedMin + 1);
  return Math.min(2 * HALF_MIN, elapsedMin - BREAK_MIN + 1);
}

function statusOf(elapsedMin: number): MatchStatus {
  if (elapsedMin < 0) return "scheduled";
  return elapsedMin < PLAYED_MIN ? "live" : "full-time";
}

/** A quarter of the chances are goals. */
function scoreAt(minute: number, random: () => number): MatchScore {
  const goals = () => Array.from({ length: CHANCES }, () => random() * 8 * HALF_MIN);
  const scored = (minutes: number[]) => minutes.filter((goal) => goal < minute).length;
  return { home: scored(goals()), away: scored(goals()) };
}

function fixtureOf(channelId: string, slot: GuideSlot, now: number, lang: ContentLanguage): Fixture {
  const kickoff = Date.parse(slot.start) + PRE_MATCH_MIN * MINUTE_MS;
  const elapsedMin = Math.floor((now - kickoff) / MINUTE_MS);
  const status = statusOf(elapsedMin);
  const minute = minuteOf(elapsedMin);
  const random = randomOf(slot.id);
  const pairing = PAIRINGS[Math.floor(random() * PAIRINGS.length)];
  if (!pairing) throw new Error("No teams");
  const { group, home, away } = pairing;
  return {
    matchId: `mtc_${slot.id}`,
    channelId,
    status,
    kickoff: new Date(kickoff).toISOString(),
    home: { code: home.code, name: home.name[lang] },
    away: { code: away.code, name: away.name[lang] },
    group: group.name,
    venue: group.venue[lang],
    ...(status === "scheduled" ? {} : { score: scoreAt(minute, random) }),
    ...(status === "live" ? { titleId: `mtv_${slot.id}`, clock: `${minute}′` } : {}),
  };
}

/** Every live broadcast of the tournament in the guide is one of its matches. */
export const fixturesOf = (release: ContentRelease, now: number, lang: ContentLanguage): Fixture[] =>
  Object.entries(release.guide.channels)
    .flatMap(([channelId, slots]) =>
      slots
        .filter((slot) => slot.live && slot.name.en.startsWith(TOURNAMENT))
        .map((slot) => fixtureOf(channelId, slot, now, lang)),
    )
    .sort((one, other) => one.kickoff.localeCompare(other.kickoff));
