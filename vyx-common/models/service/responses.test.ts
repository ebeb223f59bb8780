import "../../brand/pandovira";
import { beforeEach, expect, it } from "vitest";
import type { TestDevice } from "../../../service/testing/device";
import { testService } from "../../../service/testing/test-service";
import { translator } from "../../i18n";
import { livePill, trackMenu } from "../../tv";
import { applyPreferences, deviceMeta, NOTIFY_KEYS, reminderMeta } from "../account";
import { breaksOf, matchTime } from "../ads";
import { defaultConfig, normaliseConfig } from "../app-config";
import { buildHome } from "../home";
import { dayChips, featuredChannel, onNowChannels, remindedIds, rulerMarks, timesOf } from "../live";
import { emptyModel } from "../local-first/local-model";
import { emptyOutbox } from "../local-first/outbox";
import { takeResult, takeState } from "../local-first/service-state";
import { matchDayLabel, matchMeta, matchRow } from "../matches";
import { cardFor, historyMeta } from "../my-stuff";
import { channelInfo, titleInfo } from "../playback";
import { ageBandKey, canManage, initialOf, kidsMinutesLeft } from "../profiles";
import { buildSearchView, recentRows, suggestionRows, trendingRows } from "../search";
import { activeProfileOf, authStage, launchState } from "../session";
import { buildTitleView, episodeRow } from "../title";
import { serviceOperations } from "./operations";
import type { Reminder } from "./responses";

const service = testService();
const t = translator("en");
const locale = "en";
const nowMs = Date.parse("2026-03-10T18:00:00Z");

type Operations = ReturnType<typeof serviceOperations>;
type Read<Name extends keyof Operations> = Awaited<ReturnType<Operations[Name]>>;

/** Those whose response somebody reads. */
type ReadOperation = {
  [Name in keyof Operations]: unknown extends Read<Name> ? never : Name;
}[keyof Operations];

interface Case<Body> {
  /** Returns what the request names. */
  prepare?(): Promise<unknown>;
  request(api: Operations, prepared: string): Promise<Body>;
  /** Renders the response as screens do. */
  show(body: Body): unknown;
  /** Whether damage there refuses the response, of which half would do harm. */
  isWhole?(path: Path): boolean;
}

type Path = readonly (string | number)[];

const anywhere = () => true;
/** Who is signed in, and who watches. */
const ofViewer = ([field, part]: Path) =>
  field === "signedIn" || (field === "activeProfile" && ["id", "hasPin"].includes(String(part)));

let device: TestDevice;

const showMatch = (match: Read<"getMatch">) => [matchRow(match, locale, t), matchMeta(match, locale, t)];
const showMe = (me: Read<"getMe">) => [
  authStage({ ...launchState(me), guestMode: true }),
  me.profiles.map(({ name }) => initialOf(name)),
  me.plan && t("account.planScreens", { n: me.plan.maxStreams }),
];
const showPreferences = (preferences: Read<"getPreferences">) =>
  NOTIFY_KEYS.map((key) => applyPreferences(preferences, {}).notifications[key]);
const showConsent = ({ choices, effective }: Read<"getConsent">) => [choices, effective];
const showReminder = (reminder: Reminder) => [reminder.name, reminderMeta(reminder, locale)];
const change = {
  key: "key_1",
  kind: "progress",
  op: "set",
  itemId: "ttl_kite",
  baseVersion: 0,
  at: "2026-03-10T18:00:00Z",
  positionSec: 60,
  durationSec: 6000,
} as const;
const adBreak = { id: "brk_1", startSec: 0, durationSec: 30, adCount: 2, skippable: false, slate: false };
const nothing = { model: emptyModel(), outbox: emptyOutbox() };

async function programmeToCome() {
  const { channels } = await device.getGuide();
  return channels.flatMap(({ programmes }) => programmes).find(({ state }) => state === "later")?.id ?? "";
}

async function newChallenge() {
  const { challengeId } = await device.requestCode("new@example.com", "");
  return challengeId;
}

const CASES: { [Name in ReadOperation]: Case<Read<Name>> } = {
  getConfig: {
    request: (api) => api.getConfig(),
    show: (config) => ({ ...normaliseConfig(config, defaultConfig({})), maintenance: null }),
  },
  getStatus: { request: (api) => api.getStatus(), show: ({ capabilities }) => capabilities },
  getMe: { request: (api) => api.getMe(), show: showMe, isWhole: ofViewer },
  setActiveProfile: {
    request: (api) => api.setActiveProfile("prf_noor"),
    show: showMe,
    isWhole: ofViewer,
  },
  createProfile: {
    request: (api) => api.createProfile({ name: "Sami", kind: "adult", avatarColour: "tile-plum" }),
    show: ({ id }) => id,
  },
  getProfilePolicy: {
    request: (api) => api.getProfilePolicy("prf_noor"),
    show: (policy) => [ageBandKey(policy.ageBand), kidsMinutesLeft(policy), [...policy.blockedTitleIds]],
    isWhole: anywhere,
  },
  getScreen: {
    request: (api) => api.getScreen("home", { platform: "androidtv" }),
    show: (screen) => buildHome({ screen, rows: {}, genre: null, locale, t, nowMs, shortsOn: true }),
  },
  getPersonalRow: {
    request: (api) => api.getPersonalRow("continue"),
    show: ({ items }) =>
      items.map((item) => [cardFor(item, "continue", locale, t), historyMeta(item, locale, t)]),
  },
  getMatches: {
    request: (api) => api.getMatches(),
    show: ({ days, matches }) => [
      livePill(matches, undefined, t),
      days.map((day) => matchDayLabel(day, locale, t)),
      matches.map(showMatch),
    ],
  },
  getMatch: {
    prepare: async () => (await device.getMatches()).matches[0]?.matchId,
    request: (api, matchId) => api.getMatch(matchId),
    show: showMatch,
  },
  getLive: {
    request: (api) => api.getLive(),
    show: (live) => [livePill([], live, t), live.channels.map(({ onNow }) => onNow && timesOf(onNow))],
  },
  getGuide: {
    request: (api) => api.getGuide(),
    show: (guide) => [
      featuredChannel(onNowChannels(guide.channels, nowMs)),
      dayChips(guide.days),
      guide.days.map((day) => rulerMarks(day)),
      remindedIds([guide], null),
    ],
  },
  getTitle: {
    request: (api) => api.getTitle("ttl_harbour"),
    show: (page) => buildTitleView({ page, seasonEpisodes: new Map(), locale, t }),
  },
  getSeasonEpisodes: {
    request: (api) => api.getSeasonEpisodes("ttl_harbour", 1),
    show: ({ episodes }) => episodes.map((episode) => episodeRow(episode, undefined, locale, t)),
  },
  getRelatedTitles: {
    request: (api) => api.getRelatedTitles("ttl_harbour"),
    show: ({ items }) => items.map((item) => cardFor(item, "list", locale, t)),
  },
  startPlayback: {
    prepare: () => service.control("PATCH", "state", { ads: { mode: "ssai", breaks: [adBreak] } }),
    request: (api) => api.startPlayback("epi_12", { ads: "on" }),
    show: (start) => [titleInfo(start), matchTime(breaksOf(start), 60), trackMenu(start.tracks, {})],
  },
  startLivePlayback: {
    request: (api) => api.startLivePlayback("chn_news"),
    show: (start) => [channelInfo(start), matchTime(breaksOf(start), 60)],
  },
  search: {
    request: (api) => api.search({ q: "kite" }),
    show: (results) =>
      buildSearchView({
        query: "kite",
        state: { status: "ready", mode: "results", results },
        me: null,
        locale,
        t,
      }),
  },
  searchSuggest: { request: (api) => api.searchSuggest("ki"), show: suggestionRows },
  getTrending: { request: (api) => api.getTrending(), show: (trending) => trendingRows(trending, t) },
  getRecentSearches: {
    prepare: () => device.search({ q: "kite" }),
    request: (api) => api.getRecentSearches(),
    show: (recent) => recentRows(recent, t),
  },
  getPreferences: { request: (api) => api.getPreferences(), show: showPreferences },
  updatePreferences: {
    request: (api) => api.updatePreferences({ quality: "high" }),
    show: showPreferences,
  },
  listDevices: {
    request: (api) => api.listDevices(),
    show: ({ items }) => items.map((item) => [item.name, deviceMeta(item, t, locale)]),
  },
  setReminder: {
    prepare: programmeToCome,
    request: (api, programmeId) => api.setReminder(programmeId),
    show: (reminder) => reminder && showReminder(reminder),
  },
  listReminders: {
    prepare: async () => device.setReminder(await programmeToCome()),
    request: (api) => api.listReminders(),
    show: ({ items }) => items.map(showReminder),
  },
  getConsent: {
    request: (api) => api.getConsent({ textVersion: 1, platform: "android_tv" }),
    show: showConsent,
  },
  putConsent: {
    request: (api) =>
      api.putConsent({
        choices: { analytics: true, advertising: false },
        textVersion: 1,
        platform: "android_tv",
        source: "prompt",
      }),
    show: showConsent,
  },
  requestCode: {
    request: (api) => api.requestCode("new@example.com", ""),
    show: ({ challengeId, resendSeconds }) => [challengeId, resendSeconds],
  },
  verifyCode: {
    prepare: newChallenge,
    request: (api, challengeId) => api.verifyCode(challengeId, "123456"),
    show: ({ next }) => next,
  },
  createAccount: {
    async prepare() {
      const challengeId = await newChallenge();
      await device.verifyCode(challengeId, "123456");
      return challengeId;
    },
    request: (api, challengeId) =>
      api.createAccount(challengeId, {
        firstName: "Sara",
        password: "Correct-horse-9",
        country: "AE",
        consents: { terms: true, marketing: false },
        ageConfirmed: true,
      }),
    show: ({ profile }) => profile && initialOf(profile.name),
  },
  passkeyOptions: {
    prepare: () => service.control("PATCH", "state", { config: { toggles: { passkeys: true } } }),
    request: (api) => api.passkeyOptions("sign-in"),
    show: ({ challengeId }) => challengeId,
  },
  postSync: {
    request: (api) => api.postSync({ items: [change] }),
    show: ({ accepted }) => [...new Set(accepted)],
  },
  getSyncResults: {
    prepare: () => device.postSync({ items: [change] }),
    request: (api) => api.getSyncResults([change.key]),
    show: ({ items }) => items.reduce(takeResult, nothing),
  },
  getSyncState: {
    prepare: () => device.postSync({ items: [change] }),
    request: (api) => api.getSyncState(),
    show: ({ items }) => takeState(nothing, items),
  },
};

const TITLE = { kind: "title", id: "ttl_1", titleKind: "film", name: "Rain" };
const ACCOUNT = {
  signedIn: true,
  profiles: [{ id: "prf_1", name: "Sara", kind: "adult" }],
  activeProfile: { id: "prf_1", name: "Sara", kind: "adult" },
};
const AIRING = { start: "2026-03-10T17:00:00Z", end: "2026-03-10T19:00:00Z" };
const CHANNEL = { id: "chn_1", name: "News", number: 1 };
const MATCH = {
  matchId: "mat_1",
  status: "scheduled",
  kickoff: AIRING.start,
  home: { code: "LIS" },
  away: { code: "OSL" },
};
const TRACKS = ["ar", "en"].map((language) => ({ id: language, label: language, language }));

/** Responses without anything that the service may leave out. */
const SMALLEST: { [Name in ReadOperation]: object } = {
  getConfig: {},
  getStatus: { capabilities: {} },
  getMe: ACCOUNT,
  setActiveProfile: ACCOUNT,
  createProfile: { id: "prf_1" },
  getProfilePolicy: { ageBand: "5-8" },
  getScreen: {
    key: "home",
    audience: "adult",
    sections: [
      { id: "films", type: "rail", items: [TITLE] },
      { id: "own", type: "rail" },
    ],
  },
  getPersonalRow: { items: [TITLE] },
  getMatches: { date: "2026-03-10", matches: [MATCH] },
  getMatch: MATCH,
  getLive: { channels: [CHANNEL, { ...CHANNEL, onNow: { id: "prg_1", name: "Evening", ...AIRING } }] },
  getGuide: {
    days: [{ date: "2026-03-10", ...AIRING }],
    channels: [{ ...CHANNEL, programmes: [{ id: "prg_1", name: "Evening", ...AIRING }] }],
  },
  getTitle: TITLE,
  getSeasonEpisodes: {
    season: { id: "sea_1", number: 1 },
    episodes: [{ id: "epi_1", number: 1, name: "One", durationSec: 1500 }],
  },
  getRelatedTitles: { items: [TITLE] },
  startPlayback: { titleId: "ttl_1", sessionId: "ses_1", streamUrl: "film.m3u8", tracks: { audio: TRACKS } },
  startLivePlayback: { channelId: "chn_1", sessionId: "ses_1", hlsUrl: "news.m3u8", ads: {} },
  search: { total: 1, groups: [{ kind: "film", total: 1, items: [TITLE] }] },
  searchSuggest: { items: [{ kind: "title", id: "ttl_1", text: "Rain" }] },
  getTrending: { items: [TITLE] },
  getRecentSearches: { items: [{ query: "rain" }] },
  getPreferences: { notifications: {} },
  updatePreferences: { notifications: {} },
  listDevices: { items: [{ id: "dev_1", name: "Living room" }] },
  setReminder: { id: "prg_1", name: "Evening", start: AIRING.start, channel: { name: "News" } },
  listReminders: { items: [] },
  getConsent: {},
  putConsent: { choices: { analytics: true } },
  requestCode: { challengeId: "cha_1" },
  verifyCode: { next: "done" },
  createAccount: {},
  passkeyOptions: { challengeId: "cha_1", options: {} },
  postSync: {},
  getSyncResults: { items: [{ key: "key_1", outcome: "applied" }] },
  getSyncState: { items: [{ kind: "progress", itemId: "ttl_1", version: 1, at: AIRING.start }] },
};

it.each(Object.entries(SMALLEST) as [ReadOperation, object][])(
  "%s: a response need hold no more than it must",
  async (name, smallest) => {
    const { request, show } = CASES[name] as Case<unknown>;
    const read = await request(
      serviceOperations(async () => smallest),
      "id",
    );
    expect(read).toMatchObject(smallest);
    expect(() => show(read)).not.toThrow();
  },
);

it.each([undefined, null, [null], [{ ...ACCOUNT.activeProfile, hasPin: "yes" }]])(
  "a child stays in their profile when the list of profiles is %j",
  async (profiles) => {
    const activeProfile = { ...ACCOUNT.activeProfile, kind: "kids" };
    const me = await serviceOperations(async () => ({ signedIn: true, profiles, activeProfile })).getMe();
    expect(activeProfileOf(me)).toMatchObject(activeProfile);
  },
);

it("a profile of a newer kind has no more rights than a child's", async () => {
  const profile = { ...ACCOUNT.activeProfile, kind: "teen" };
  const account = { signedIn: true, profiles: [profile], activeProfile: profile };
  const me = await serviceOperations(async () => account).getMe();
  expect([activeProfileOf(me)?.kind, canManage(activeProfileOf(me))]).toEqual(["kids", false]);
  // As it is read again from the device, where its kind is a child's.
  const stored = await serviceOperations(async () => JSON.parse(JSON.stringify(me))).getMe();
  expect(activeProfileOf(stored)?.isOfNewerKind).toBe(true);
});

it("an account of whose profiles none can be read isn't one that has yet to make its first", async () => {
  const getMe = (profiles: unknown) => serviceOperations(async () => ({ signedIn: true, profiles })).getMe();
  expect((await getMe([])).profiles).toEqual([]);
  await expect(getMe([null])).rejects.toThrow();
  await expect(getMe("none")).rejects.toThrow();
});

it("a mark or a place is there as long as the service names it", async () => {
  const items = ["myList", "progress"].map((kind) => ({ kind, itemId: "ttl_1", version: "3", at: "" }));
  const state = await serviceOperations(async () => ({ items })).getSyncState();
  const { model } = takeState(nothing, state.items);
  expect([model.myList, model.progress].map(Object.keys)).toEqual([["ttl_1"], ["ttl_1"]]);
});

it.each(["startPlayback", "startLivePlayback"] as const)(
  "%s: the session of a response that can't be used ends",
  async (start) => {
    const sent: unknown[] = [];
    const api = serviceOperations(async (path, init) => {
      sent.push([init?.method, path]);
      return { sessionId: "ses_1" };
    });
    await expect(api[start]("ttl_1")).rejects.toThrow();
    expect(sent.slice(1)).toEqual([["DELETE", "/playback/sessions/ses_1"]]);
  },
);

beforeEach(async () => {
  device = service.device();
  await device.signIn();
  const { sessionId } = await device.startPlayback("ttl_kite");
  await device.stopSession(sessionId, 600);
});

type Json = Record<string | number, unknown>;

const isObject = (value: unknown): value is Json => typeof value === "object" && value !== null;

/** The fields of a value, and those of the first and the last entry of each list in it. */
function* pathsIn(value: unknown, path: Path = []): Generator<Path> {
  if (path.length > 0) yield path;
  if (!isObject(value)) return;
  const ends = Array.isArray(value) && [0, value.length - 1].filter((index) => index in value);
  for (const key of ends ? new Set(ends) : Object.keys(value)) {
    yield* pathsIn(value[key], [...path, key]);
  }
}

const valueAt = (value: unknown, path: Path): unknown =>
  path.reduce((part, key) => (isObject(part) ? part[key] : undefined), value);

/** A copy in which one value is replaced, or missing for undefined. */
function withValue(value: unknown, [key, ...rest]: Path, part: unknown): unknown {
  if (key === undefined) return part;
  if (Array.isArray(value)) {
    const replaced = withValue(value[Number(key)], rest, part);
    return value.toSpliced(Number(key), 1, ...(replaced === undefined ? [] : [replaced]));
  }
  const { [key]: old, ...others } = value as Json;
  const replaced = withValue(old, rest, part);
  return replaced === undefined ? others : { ...others, [key]: replaced };
}

const isSame = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other);
const namesEntry = (path: Path) => path.some((part) => typeof part === "number");

/** Whether all is still there but the damaged value, or the innermost record of a list that it lies in. */
function keepsRest(before: unknown, after: unknown, [key, ...rest]: Path): boolean {
  if (key === undefined) return true;
  if (!isObject(before) || !isObject(after)) return !namesEntry([key, ...rest]);
  const isLeftOut = Array.isArray(before) && Number(after.length) < before.length;
  const expected = (isLeftOut ? before.toSpliced(Number(key), 1) : before) as Json;
  const others = Object.keys(expected).filter((name) => isLeftOut || name !== String(key));
  if (!others.every((name) => isSame(expected[name], after[name]))) return false;
  return isLeftOut ? !namesEntry(rest) : keepsRest(before[key], after[key], rest);
}

const NOVELTY = { kind: "novelty", type: "novelty", id: "novelty" };

/** The response with fields, and entries in its lists of records, that the client doesn't know. */
function extended(value: unknown, mayHaveNewEntries: (path: Path) => boolean, path: Path = []): unknown {
  if (!isObject(value)) return value;
  const parts = Object.entries(value).map(
    ([key, part]) => [key, extended(part, mayHaveNewEntries, [...path, key])] as const,
  );
  if (!Array.isArray(value)) return { ...Object.fromEntries(parts), novelty: NOVELTY };
  return [
    ...parts.map(([, part]) => part),
    ...(isObject(value[0]) && mayHaveNewEntries(path) ? [NOVELTY] : []),
  ];
}

/** Rendered text, without new fields that were passed on. */
const shownText = (view: unknown) =>
  JSON.stringify(view, (key, value) => (key === "novelty" ? undefined : value));

const DAMAGES = [undefined, null, { damage: true }, ["damage"], 1e300, "damage"];
const DAMAGE_TEXT = /damage|1e\+300/;

const typeOf = (value: unknown) => (Array.isArray(value) ? "list" : typeof value);

it.each(Object.entries(CASES) as [ReadOperation, Case<unknown>][])(
  "%s: damage costs no more than what is damaged",
  async (_, { prepare, request, show, isWhole = () => false }) => {
    const prepared = String(await prepare?.());
    const body = await new Promise((resolve, reject) => {
      const api = serviceOperations(async (...sent) => {
        const response = await device.api(...sent);
        resolve(response);
        return response;
      });
      request(api, prepared).catch(reject);
    });
    const read = (json: unknown) =>
      request(
        serviceOperations(async () => json),
        prepared,
      );

    const intact = await read(body);
    expect(shownText(show(await read(extended(body, (path) => !isWhole(path)))))).toBe(
      shownText(show(intact)),
    );

    function costOf(path: Path, damage: unknown, taken: unknown): string | undefined {
      if (isWhole(path)) {
        const isLeftOut = (damage ?? undefined) !== undefined && !isSame(valueAt(taken, path), damage);
        return taken !== undefined && isLeftOut ? "half is taken" : undefined;
      }
      if (taken === undefined) return namesEntry(path) ? "all is refused" : undefined;
      return keepsRest(intact, taken, path) ? undefined : "more is lost";
    }

    const wrong: string[] = [];
    for (const path of [[], ...pathsIn(body)]) {
      for (const damage of DAMAGES) {
        const taken = await read(withValue(body, path, damage)).catch(() => undefined);
        const note = (fault: string) => wrong.push(`${path.join(".")} = ${JSON.stringify(damage)}: ${fault}`);
        const cost = costOf(path, damage, taken);
        if (cost) note(cost);
        if (taken === undefined) continue;
        try {
          const old = valueAt(body, path);
          const isOfOtherType = old !== null && typeOf(damage) !== typeOf(old);
          if (DAMAGE_TEXT.test(shownText(show(taken))) && isOfOtherType) note("it is shown");
        } catch (error) {
          note(String(error));
        }
      }
    }
    expect(wrong).toEqual([]);
  },
);
