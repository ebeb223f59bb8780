import { list, map, oneOf, plain, type Rule, record, type Visit } from "../content/value-rules";
import { isRecord } from "../values";

// What a response must hold for its readers to work with it. Fields that nobody depends on are left alone.

const text = plain((value) => typeof value === "string", "expected a string");
const number = plain((value) => typeof value === "number" && Number.isFinite(value), "expected a number");
const flag = plain((value) => typeof value === "boolean", "expected true or false");
const moment = plain(
  (value) => typeof value === "string" && !Number.isNaN(Date.parse(value)),
  "expected a date-time",
);
const anything = plain(() => true, "");

/** Services write null for what there isn't. */
const orNull = (rule: Rule): Rule => ({
  check(value, visit) {
    if (value !== null) rule.check(value, visit);
  },
});

const shape = (required: Readonly<Record<string, Rule>>, optional: Readonly<Record<string, Rule>> = {}) =>
  record(required, Object.fromEntries(Object.entries(optional).map(([name, rule]) => [name, orNull(rule)])));

const image = shape({ url: text }, { alt: text });
const artwork = map(orNull(image));
const span = { positionSec: number, durationSec: number };
const progress = shape(span, { percent: number, minutesLeft: number });

const episodeRef = shape({ id: text, seasonNumber: number, number: number, name: text });
const highlight = shape({ start: number, end: number });
const matchReason = shape({ field: text, text, highlight }, { episode: shape({ id: text }) });
const title = shape(
  { id: text, titleKind: text, name: text, genres: list(text), artwork },
  {
    tagline: text,
    synopsis: text,
    year: number,
    rating: text,
    maturityRank: number,
    runtimeMin: number,
    rank: number,
    episode: episodeRef,
    progress,
    finishedAt: moment,
    matchReason,
  },
);

const programme = shape(
  { id: text, name: text, start: moment, end: moment },
  { live: flag, titleId: text, episodeId: text, state: text, catchUpUntil: moment },
);
const channel = shape(
  { id: text, name: text, number, artwork },
  { live: flag, onNow: programme, next: programme, matchReason },
);
const genre = shape({ id: text, name: text }, { count: number, artwork });
const short = shape({ id: text, name: text, durationSec: number, hlsUrl: text, artwork });

const itemRules: ReadonlyMap<unknown, Rule> = new Map([
  ["channel", channel],
  ["genre", genre],
  ["short", short],
]);
const item: Rule = {
  check: (value, visit) => ((isRecord(value) && itemRules.get(value.kind)) || title).check(value, visit),
};

const section = shape(
  { id: text, type: text, title: text, items: list(item) },
  { cardSize: text, personal: flag, rowKey: text, unavailable: flag },
);
const screen = shape(
  { key: text, audience: text, generatedAt: moment, sections: list(section) },
  { contentVersion: number, lang: text },
);

const profile = shape(
  { id: text, name: text, kind: oneOf(["adult", "kids"]), avatarColour: text },
  { language: text, hasPin: flag, autoplayNext: flag, subtitleSize: text },
);
const account = shape({ signedIn: flag }, { profiles: list(profile), activeProfile: profile });

const kidsPolicy = shape(
  { ageBand: oneOf(["0-4", "5-8", "9-12"]), maxMaturityRank: number, blockedTitleIds: list(text) },
  { bedtime: shape({ start: text, end: text }), dailyLimitMin: number, watchedTodaySec: number },
);

const team = shape({ code: text }, { name: text, flag: text });
const score = shape({ home: number, away: number });
const match = shape(
  { matchId: text, status: text, kickoff: moment, home: team, away: team },
  {
    titleId: text,
    score,
    clock: text,
    group: text,
    venue: text,
    alsoOn: list(shape({ matchId: text, titleId: text, home: team, away: team })),
  },
);

const season = shape({ id: text, number, name: text });
const episode = shape(
  { id: text, number, name: text, durationSec: number, artwork },
  { synopsis: text, availableFrom: moment, state: text, progress: shape(span) },
);

const adBreak = shape({ id: text, startSec: number, durationSec: number }, { adCount: number });
const ads = shape({ mode: text, breaks: list(adBreak) });
const track = shape({ id: text, label: text, language: text }, { role: text });

const syncEntry = shape(
  { kind: text, itemId: text, version: number, at: moment },
  { positionSec: number, durationSec: number },
);

const items = (rule: Rule) => shape({ items: list(rule) });
const facet = list(shape({ value: anything, count: number }));
const preferences = shape({ notifications: map(anything) }, { quality: text, downloadsWifiOnly: flag });
const reminder = shape({ id: text, name: text, start: moment, channel: shape({ name: text }) });
const choices = shape({ analytics: flag, advertising: flag });
const consent = shape(
  { effective: shape({ analytics: flag, personalisedAds: flag }) },
  { choices, promptDue: flag },
);

/** By operation. */
export const RESPONSE_RULES = {
  getConfig: map(anything),
  getMe: account,
  setActiveProfile: account,
  createProfile: profile,
  getProfilePolicy: kidsPolicy,
  getScreen: screen,
  getPersonalRow: shape({ items: list(title) }, { total: number, basedOn: shape({ name: text }) }),
  getMatches: shape({ date: text, days: list(text), matches: list(match) }),
  getMatch: match,
  getLive: shape(
    {
      channels: list(channel),
      matches: list(shape({ matchId: text, status: text }, { minute: number, score })),
    },
    { now: moment },
  ),
  getGuide: shape({
    now: moment,
    days: list(shape({ date: text, start: moment, end: moment })),
    channels: list(shape({ id: text, name: text, number, artwork, programmes: list(programme) })),
  }),
  getTitle: shape(
    {
      id: text,
      titleKind: text,
      name: text,
      genres: list(text),
      genreNames: list(text),
      languages: list(text),
      subtitles: list(text),
      audioTracks: list(text),
      seasons: list(season),
      artwork,
    },
    {
      tagline: text,
      synopsis: text,
      year: number,
      rating: text,
      runtimeMin: number,
      availableUntil: moment,
      resume: shape(span, { episodeId: text, seasonNumber: number, episodeNumber: number }),
      versions: shape({ myList: number, favourite: number, like: number }),
    },
  ),
  getSeasonEpisodes: shape({ season, episodes: list(episode) }),
  getRelatedTitles: items(title),
  startPlayback: shape(
    { titleId: text, ads },
    {
      sessionId: text,
      streamUrl: text,
      title: text,
      resumeSec: number,
      durationSec: number,
      heartbeatSec: number,
      chapters: list(shape({ startSec: number, name: text })),
      markers: shape({}, { introStart: number, introEnd: number, creditsStart: number }),
      tracks: shape({ audio: list(track), text: list(track) }),
      next: shape({ episodeId: text, number, name: text }, { countdownSec: number }),
    },
  ),
  startLivePlayback: shape(
    { channelId: text, hlsUrl: text, ads },
    { sessionId: text, name: text, heartbeatSec: number, liveEdgeOffsetSec: number },
  ),
  search: shape(
    {
      total: number,
      groups: list(shape({ kind: text, total: number, items: list(item) })),
      facets: shape({ type: facet, genre: facet, year: facet, originalLanguage: facet }),
    },
    { nextCursor: text },
  ),
  searchSuggest: items(shape({ kind: text, id: text, text }, { titleKind: text })),
  getTrending: items(item),
  getRecentSearches: items(shape({ query: text })),
  getPreferences: preferences,
  updatePreferences: preferences,
  listDevices: items(shape({ id: text, name: text, platform: text }, { lastSeen: moment })),
  listReminders: items(reminder),
  getConsent: consent,
  putConsent: consent,
  requestCode: shape({ challengeId: text }, { resendSeconds: number, expiresInSec: number }),
  verifyCode: shape({ next: text }),
  passkeyOptions: shape({ challengeId: text }),
  getSyncState: items(syncEntry),
} satisfies Record<string, Rule>;

export type CheckedOperation = keyof typeof RESPONSE_RULES;

/** What is wrong with a response, or with a kept copy of one; nothing when its readers can use it. */
export function faultIn(operation: CheckedOperation, value: unknown): string | undefined {
  const visit: Visit = { path: [], errors: [] };
  RESPONSE_RULES[operation].check(value, visit);
  return visit.errors[0];
}
