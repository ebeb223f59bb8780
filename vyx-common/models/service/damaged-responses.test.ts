import "../../brand/pandovira";
import { beforeEach, expect, it } from "vitest";
import { createTestDevice, type TestDevice } from "../../../service/testing/device";
import { testService } from "../../../service/testing/test-service";
import { translator } from "../../i18n";
import { livePill } from "../../tv";
import { deviceMeta, NOTIFY_KEYS, reminderMeta } from "../account";
import { matchTime } from "../ads";
import { buildHome } from "../home";
import { dayChips, featuredChannel, onNowChannels, remindedIds, rulerMarks, timesOf } from "../live";
import { matchDayLabel, matchMeta, matchRow } from "../matches";
import { cardFor, historyMeta } from "../my-stuff";
import { ageBandKey, initialOf, kidsMinutesLeft } from "../profiles";
import { buildSearchView, recentRows, suggestionRows, trendingRows } from "../search";
import { authStage, launchState } from "../session";
import { buildTitleView, episodeRow } from "../title";
import type { ApiClient } from "./api-client";
import { type CheckedOperation, faultIn } from "./response-rules";

const service = testService();
const t = translator("en");
const locale = "en";
const nowMs = Date.parse("2026-03-10T18:00:00Z");

const home = { rows: {}, genre: null, locale, t, nowMs, shortsOn: true } as const;

/** A real response, and what the screens make of it. */
interface Case<Name extends CheckedOperation = CheckedOperation> {
  ask(device: TestDevice): ReturnType<ApiClient[Name]>;
  read(response: Awaited<ReturnType<ApiClient[Name]>>): unknown;
}

const CASES: { [Name in CheckedOperation]?: Case<Name> } = {
  getMe: {
    ask: (device) => device.getMe(),
    read: (me) => [
      authStage({ ...launchState(me), guestMode: true }),
      launchState(me).me?.profiles.map(({ name }) => initialOf(name)),
    ],
  },
  getScreen: {
    ask: (device) => device.getScreen("home", { platform: "androidtv" }),
    read: (screen) => buildHome({ ...home, screen }),
  },
  getPersonalRow: {
    ask: (device) => device.getPersonalRow("continue"),
    read: ({ items }) =>
      items.map((item) => [cardFor(item, "continue", locale, t), historyMeta(item, locale, t)]),
  },
  getMatches: {
    ask: (device) => device.getMatches(),
    read: ({ days, matches }) => [
      livePill(matches, undefined, t),
      days.map((day) => matchDayLabel(day, locale, t)),
      matches.map((match) => [matchRow(match, locale, t), matchMeta(match, locale, t)]),
    ],
  },
  getMatch: {
    async ask(device) {
      const { matches } = await device.getMatches();
      return device.getMatch(matches[0]?.matchId ?? "");
    },
    read: (match) => [matchRow(match, locale, t), matchMeta(match, locale, t)],
  },
  getLive: {
    ask: (device) => device.getLive(),
    read: (live) => [livePill([], live, t), live.channels.map(({ onNow }) => onNow && timesOf(onNow))],
  },
  getGuide: {
    ask: (device) => device.getGuide(),
    read: (guide) => [
      featuredChannel(onNowChannels(guide.channels, nowMs)),
      dayChips(guide.days),
      guide.days.map((day) => rulerMarks(day)),
      remindedIds([guide], null),
    ],
  },
  getTitle: {
    ask: (device) => device.getTitle("ttl_harbour"),
    read: (page) => buildTitleView({ page, seasonEpisodes: new Map(), locale, t }),
  },
  getSeasonEpisodes: {
    ask: (device) => device.getSeasonEpisodes("ttl_harbour", 1),
    read: ({ episodes }) => episodes.map((episode) => episodeRow(episode, undefined, locale, t)),
  },
  getRelatedTitles: {
    ask: (device) => device.getRelatedTitles("ttl_harbour"),
    read: ({ items }) => items.map((item) => cardFor(item, "list", locale, t)),
  },
  getTrending: {
    ask: (device) => device.getTrending(),
    read: (trending) => trendingRows(trending, t),
  },
  searchSuggest: {
    ask: (device) => device.searchSuggest("ki"),
    read: suggestionRows,
  },
  getRecentSearches: {
    async ask(device) {
      await device.search({ q: "kite" });
      return device.getRecentSearches();
    },
    read: (recent) => recentRows(recent, t),
  },
  listDevices: {
    ask: (device) => device.listDevices(),
    read: ({ items }) => items.map((item) => deviceMeta(item, t, locale)),
  },
  listReminders: {
    async ask(device) {
      const { channels } = await device.getGuide();
      const later = channels.flatMap(({ programmes }) => programmes).find(({ state }) => state === "later");
      if (later) await device.setReminder(later.id);
      return device.listReminders();
    },
    read: ({ items }) => items.map((item) => reminderMeta(item, locale)),
  },
  getPreferences: {
    ask: (device) => device.getPreferences(),
    read: ({ notifications }) => NOTIFY_KEYS.map((key) => notifications[key]),
  },
  getProfilePolicy: {
    ask: (device) => device.getProfilePolicy("prf_noor"),
    read: (policy) => [ageBandKey(policy.ageBand), kidsMinutesLeft(policy), [...policy.blockedTitleIds]],
  },
  startPlayback: {
    ask: (device) => device.startPlayback("epi_12"),
    read: ({ ads }) => matchTime(ads.breaks, 60),
  },
  search: {
    ask: (device) => device.search({ q: "kite" }),
    read: (results) =>
      buildSearchView({
        query: "kite",
        state: { status: "ready", mode: "results", results } as never,
        me: null,
        locale,
        t,
      }),
  },
};

const DAMAGES = {
  "is missing": undefined,
  "is null": null,
  "is a record": {},
  "is a number": 1e300,
  "is a text": "?",
};

type Json = Record<string | number, unknown>;

/** The response with each of its fields damaged in each way; of a list, the first entry. */
function* damaged(value: unknown, path = ""): Generator<[what: string, damaged: unknown]> {
  if (path) for (const [how, damage] of Object.entries(DAMAGES)) yield [`${path} ${how}`, damage];
  if (typeof value !== "object" || value === null) return;
  for (const key of Array.isArray(value) ? [0].slice(0, value.length) : Object.keys(value)) {
    for (const [what, part] of damaged((value as Json)[key], `${path}/${key}`)) {
      const copy = (Array.isArray(value) ? [...value] : { ...value }) as Json;
      if (part === undefined && !Array.isArray(value)) delete copy[key];
      else copy[key] = part;
      yield [what, copy];
    }
  }
}

let device: TestDevice;
beforeEach(async () => {
  device = createTestDevice(service.urls().apiUrl, { now: () => nowMs });
  await device.signIn();
  const { sessionId } = await device.startPlayback("ttl_kite");
  await device.stopSession(sessionId, 600);
});

it.each(Object.entries(CASES) as [CheckedOperation, Case][])(
  "%s: a damaged response is refused, or harms nobody who reads it",
  async (operation, { ask, read }) => {
    const response = await ask(device);
    expect(() => read(response as never)).not.toThrow();
    const harmful: string[] = [];
    for (const [what, damage] of [
      ["all is null", null],
      ["all is empty", {}],
      ...damaged(response),
    ] as const) {
      if (faultIn(operation, damage)) continue;
      try {
        read(damage as never);
      } catch (error) {
        harmful.push(`${what}: ${error}`);
      }
    }
    expect(harmful).toEqual([]);
  },
);
