import { screenPlatform } from "vyx-common/i18n";
import {
  type AudienceScreen,
  type ContentReads,
  type ContentRelease,
  chooseSource,
  createContentSource,
  GUEST_READER,
  type HeroSlide,
  heroSlidesView,
  isKidsAudience,
  isOutage,
  queryViewer,
  type ReadPolicy,
  type ReadSource,
  readerFor,
  type ScreenQuery,
  type SlidePlatform,
  screenView,
  servedAfterAll,
  servedInTime,
  servedOrHeld,
  VARIANT_RANK,
  type Viewer,
  withPolicy,
} from "vyx-common/models/content";
import type { Unsubscribe } from "vyx-common/models/ports";
import {
  createLocalSearch,
  type LocalSearch,
  serviceOrDevice,
  type TrendingList,
} from "vyx-common/models/search";
import { ApiError, NETWORK_ERROR } from "vyx-common/models/service";
import { entryOf } from "vyx-common/models/values";
import { apiClient, serviceNow } from "../../api/client";
import { tvPlatform } from "../../platform/device";
import { whenIdle } from "../../platform/view/idle";
import { currentLocale } from "../locale";
import { availability } from "../online-reporting/online-reporting";
import { contentRuntime } from "./content-runtime";

let reader = GUEST_READER;
let search: { local: LocalSearch; store: unknown } | undefined;

/** Sets who reads from now on. The same profile again changes nothing. */
export function noteReadProfile(profile: { id: string; kind: string } | null): void {
  reader = readerFor(reader, profile);
}

export function noteReadPolicy(profileId: string | null | undefined, policy?: ReadPolicy | null): void {
  reader = withPolicy(reader, profileId, policy);
}

export function readViewer(): Viewer {
  const { audience, maxMaturityRank, blocked } = reader;
  return {
    audience,
    deviceClass: tvPlatform() ? "tv" : "other",
    platform: screenPlatform("android", tvPlatform()),
    lang: currentLocale() === "ar" ? "ar" : "en",
    ...(maxMaturityRank !== undefined && { maxMaturityRank }),
    ...(blocked && { blocked }),
  };
}

export const heldRelease = (): ContentRelease | undefined => contentRuntime()?.store.active();
/** Emits whenever another release is held. */
export const onHeldRelease = (listener: () => void): Unsubscribe =>
  contentRuntime()?.store.subscribe(listener) ?? (() => {});

/** The service's time, so that a device whose clock is wrong shows the same programmes as the service. */
const clock = { now: serviceNow };

const held = createContentSource({ release: heldRelease, viewer: readViewer, clock });

const isGuest = () => reader.kind === "guest";

export const readSource = (): ReadSource =>
  heldRelease() ? chooseSource({ session: { signedIn: !isGuest() }, availability }) : "api";

const onOutage = (listener: () => void) =>
  availability.subscribe(() => {
    if (readSource() === "content") listener();
  });

/** Whether the device can tell by itself that this viewer may not have a title: a child whose rules it knows. */
const judges = (titleId: unknown): boolean =>
  reader.blocked !== undefined && Object.hasOwn(heldRelease()?.titles ?? {}, String(titleId));

/**
 * Whether the rules of the child who watches keep a title or an episode from them. Whether they could have it otherwise
 * is left to the service, whose content may be newer.
 */
export function isKeptBack(itemId: string): boolean {
  const { blocked, maxMaturityRank, audience } = readViewer();
  if (!blocked) return false;
  const { titles = {}, episodes = {} } = heldRelease() ?? {};
  const titleId = entryOf(episodes, itemId)?.series ?? itemId;
  const maturity = entryOf(titles, titleId)?.mat ?? 0;
  return blocked.includes(titleId) || maturity > (maxMaturityRank ?? VARIANT_RANK[audience]);
}

type Read<Args, Answer> = (source: ContentReads, args: Args) => Promise<Answer>;

type StandIn<Answer> = (own: Answer) => void;

/**
 * Reads from the service or the held release, and from the release when the service is out of reach. With `standIn`,
 * which gets the release's answer then, only the service's response is returned, except to guests.
 */
async function readRouted<Args extends unknown[], Answer>(
  read: Read<Args, Answer>,
  args: Args,
  standIn?: StandIn<Answer>,
): Promise<Answer> {
  const isAlone = readSource() === "content";
  if (isAlone && (isGuest() || !standIn)) return read(held, args);
  async function ownAnswer() {
    const own = await read(held, args).catch((refusal) => {
      if (judges(args[0])) throw refusal;
      return undefined;
    });
    if (own === undefined || !standIn) return own;
    standIn(own);
    return undefined;
  }
  try {
    if (isAlone) throw new ApiError(0, NETWORK_ERROR);
    return await servedOrHeld(read(apiClient, args), ownAnswer, onOutage);
  } catch (error) {
    if (!heldRelease() || isGuest() || !isOutage(error)) throw error;
    const own = await ownAnswer();
    if (own === undefined) throw error;
    return own;
  }
}

const routed =
  <Args extends unknown[], Answer>(read: Read<Args, Answer>) =>
  (...args: Args): Promise<Answer> =>
    readRouted(read, args);

/** For what only the service knows all of. `standIn` gets the release's answer while the service is late. */
const personal =
  <Args extends unknown[], Answer>(read: Read<Args, Answer>) =>
  (standIn: StandIn<Answer>, ...args: Args): Promise<Answer> =>
    servedAfterAll(readRouted(read, args, standIn), () => read(held, args), standIn);

/** For what is the same for every viewer: where the release has all of it, nobody waits for a late service. */
function shared<Args extends unknown[], Answer>(
  read: Read<Args, Answer>,
  isWhole: (own: Answer) => boolean = () => true,
) {
  return (...args: Args): Promise<Answer> =>
    servedInTime(readRouted(read, args), async () => {
      const own = await read(held, args).catch(() => undefined);
      return own && isWhole(own) ? own : undefined;
    });
}

type Arguments<Name extends keyof ContentReads> = Parameters<ContentReads[Name]>;

/** A child gets the device's screen in place of one for others: the service may know them as of a newer kind. */
async function readScreen(from: ContentReads, args: Arguments<"getScreen">): Promise<AudienceScreen> {
  const screen = await from.getScreen(...args);
  return reader.kind === "kids" && !isKidsAudience(screen.audience) ? held.getScreen(...args) : screen;
}

const withOwnChannels = <Answer extends { channels: readonly { kidsSafe?: boolean }[] }>(answer: Answer) => ({
  ...answer,
  channels: answer.channels.filter(({ kidsSafe }) => reader.kind !== "kids" || kidsSafe !== false),
});

export const getScreen = routed(readScreen);
export const getSharedScreen = shared(readScreen);
export const getPersonalRow = routed((from, args: Arguments<"getPersonalRow">) =>
  from.getPersonalRow(...args),
);
export const getTitle = routed((from, args: Arguments<"getTitle">) => from.getTitle(...args));
export const getSeasonEpisodes = routed((from, args: Arguments<"getSeasonEpisodes">) =>
  from.getSeasonEpisodes(...args),
);
/** With the viewer's place in it. */
export const getOwnTitle = personal((from, args: Arguments<"getTitle">) => from.getTitle(...args));
export const getOwnEpisodes = personal((from, args: Arguments<"getSeasonEpisodes">) =>
  from.getSeasonEpisodes(...args),
);
export const getRelatedTitles = shared((from, args: Arguments<"getRelatedTitles">) =>
  from.getRelatedTitles(...args),
);
export const getLive = routed(async (from, args: Arguments<"getLive">) =>
  withOwnChannels(await from.getLive(...args)),
);
export const getGuide = shared(
  async (from, args: Arguments<"getGuide">) => withOwnChannels(await from.getGuide(...args)),
  ({ needsApi = [] }) => needsApi.length === 0,
);

function orNothing<T>(read: () => T): T | undefined {
  try {
    return read();
  } catch {
    return undefined;
  }
}

/** The version of what `contentScreenNow` returns. */
export const contentVersionNow = (): number | undefined =>
  readSource() === "content" ? heldRelease()?.v : undefined;

/** A screen without waiting, when it would be read from the held release anyway. */
export const contentScreenNow = (screenKey: string, query: ScreenQuery): AudienceScreen | undefined =>
  orNothing(() => {
    const release = heldRelease();
    if (!release || readSource() !== "content") return undefined;
    return screenView({ release, viewer: queryViewer(readViewer(), query), now: clock.now() }, screenKey);
  });

export const heroSlidesNow = (
  screenKey = "home",
  platform?: SlidePlatform,
  release = heldRelease(),
): HeroSlide[] =>
  orNothing(
    () => release && heroSlidesView({ release, viewer: readViewer(), now: clock.now() }, screenKey, platform),
  ) ?? [];

export const titleSynopsisNow = (titleId: string): string | undefined =>
  orNothing(() => {
    const titles = heldRelease()?.titles;
    const synopsis = titles && Object.hasOwn(titles, titleId) ? titles[titleId]?.syn : undefined;
    const text = (readViewer().lang === "ar" && synopsis?.ar) || synopsis?.en;
    return text?.trim() || undefined;
  });

/** The search over the held release; another release store gets another search. */
export function localSearch(): LocalSearch | undefined {
  const store = contentRuntime()?.store;
  if (!store) return undefined;
  if (search?.store !== store) {
    search?.local.dispose();
    const local = createLocalSearch({
      content: store,
      viewer: readViewer,
      clock,
      availability,
      whenIdle,
    });
    search = { local, store };
  }
  return search.local;
}

/** A list that `isShown` already isn't exchanged for the device's while the service is only late. */
export function getTrending(signal?: AbortSignal, isShown = false): Promise<TrendingList> {
  const local = localSearch();
  const served = () => apiClient.getTrending(signal);
  return serviceOrDevice({ served, found: () => local?.trending(), isPoor: () => isShown }, signal, local);
}

export function resetReads(): void {
  reader = GUEST_READER;
  search?.local.dispose();
  search = undefined;
}
