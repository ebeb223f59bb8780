import { localDate } from "vyx-common/i18n";
import type { ContentLanguage, ContentRelease, GuideSlot } from "vyx-common/models/content";
import type { MatchItem, MatchScore, MatchStatus } from "vyx-common/models/service";
import { type Pairing, ROUNDS } from "./rounds";

/** How the guide names the broadcasts of the matches. */
const TOURNAMENT = "Lantern Cup:";
const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;
const PRE_MATCH_MIN = 15;
const HALF_MIN = 45;
const BREAK_MIN = 15;
const PLAYED_MIN = 2 * HALF_MIN + BREAK_MIN;
const GOAL_EVERY_MIN = 37;

/** A match, and the channel that shows it. */
export type Fixture = MatchItem & { channelId?: string };

interface Broadcast {
  channelId: string;
  slot: GuideSlot;
}

function minuteOf(elapsedMin: number): number {
  if (elapsedMin < HALF_MIN + BREAK_MIN) return Math.min(HALF_MIN, elapsedMin + 1);
  return Math.min(2 * HALF_MIN, elapsedMin - BREAK_MIN + 1);
}

function statusOf(elapsedMin: number): MatchStatus {
  if (elapsedMin < 0) return "scheduled";
  return elapsedMin < PLAYED_MIN ? "live" : "full-time";
}

/** The same at every request, and different from match to match. */
function scoreAt(minute: number, kickoff: number): MatchScore {
  const luck = Math.floor(kickoff / DAY_MS) % GOAL_EVERY_MIN;
  const goals = (headStartMin: number) => Math.floor((minute + headStartMin) / GOAL_EVERY_MIN);
  return { home: goals(luck), away: goals(GOAL_EVERY_MIN - 1 - luck) };
}

function fixtureOf(
  { channelId, slot }: Broadcast,
  pairing: Pairing,
  now: number,
  lang: ContentLanguage,
): Fixture {
  const kickoff = Date.parse(slot.start) + PRE_MATCH_MIN * MINUTE_MS;
  const elapsedMin = Math.floor((now - kickoff) / MINUTE_MS);
  const status = statusOf(elapsedMin);
  const minute = minuteOf(elapsedMin);
  const { group, venue, home, away } = pairing;
  return {
    matchId: `mtc_${slot.id}`,
    channelId,
    status,
    kickoff: new Date(kickoff).toISOString(),
    home: { ...home, name: home.name[lang] },
    away: { ...away, name: away.name[lang] },
    group,
    venue: venue[lang],
    ...(status === "scheduled" ? {} : { score: scoreAt(minute, kickoff) }),
    ...(status === "live" ? { titleId: `mtv_${slot.id}`, clock: `${minute}′` } : {}),
  };
}

function broadcastsByDay(release: ContentRelease): Map<string, Broadcast[]> {
  const broadcasts = Object.entries(release.guide.channels)
    .flatMap(([channelId, slots]) => slots.map((slot) => ({ channelId, slot })))
    .filter(({ slot }) => slot.live && slot.name.en.startsWith(TOURNAMENT))
    .sort((one, other) => Date.parse(one.slot.start) - Date.parse(other.slot.start));
  const days = new Map<string, Broadcast[]>();
  for (const broadcast of broadcasts) {
    const day = localDate(broadcast.slot.start);
    days.set(day, [...(days.get(day) ?? []), broadcast]);
  }
  return days;
}

/** Every live broadcast of the tournament in the guide is one of its matches. */
export const fixturesOf = (release: ContentRelease, now: number, lang: ContentLanguage): Fixture[] =>
  [...broadcastsByDay(release)].flatMap(([day, broadcasts]) => {
    const round = ROUNDS[(Date.parse(day) / DAY_MS) % ROUNDS.length] ?? [];
    return broadcasts.flatMap((broadcast, index) => {
      const pairing = round[index];
      return pairing ? fixtureOf(broadcast, pairing, now, lang) : [];
    });
  });
