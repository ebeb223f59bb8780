import type { ScreenPlatform } from "../../i18n";
import { contentVersionMoved } from "../app-config";
import type { AudienceScreen, ContentReads, ScreenQuery } from "../content";
import type { Timers } from "../ports";
import { isAbortError } from "../service";
import { buildHome, type HomeOptions } from "./build-home";
import type { HomeBlock } from "./home-block";
import { readyToFetch, type ScreenPolicy, type ScreenProfile, screenQueryFor } from "./screen-query";
import {
  isAudienceScreen,
  type PersonalRowState,
  personalRowKeys,
  type ShownScreen,
  screenFitsProfile,
  screenNow,
} from "./shown-screen";

export interface ScreenRequest {
  key: string;
  query: ScreenQuery;
}

type Clock = Pick<Timers, "now">;

interface ScreenBuildOptions extends Omit<HomeOptions, "screen" | "nowMs"> {
  loaded: ShownScreen | null | undefined;
  clock: Clock;
}

/** How one screen is requested, kept and built. */
export interface ScreenModel {
  key: string;
  request(
    profile: ScreenProfile | null,
    policy: ScreenPolicy | null,
    platform: ScreenPlatform,
    contentVersion?: number,
  ): ScreenRequest | null;
  readyToFetch: typeof readyToFetch;
  fits(
    shown: ShownScreen,
    profile: ScreenProfile | null,
    policy: ScreenPolicy | null,
  ): ShownScreen | undefined;
  fromCache(stored: unknown, clock: Clock): ShownScreen | undefined;
  shouldRefetch: typeof contentVersionMoved;
  fetchScreen(
    reads: Pick<ContentReads, "getScreen">,
    request: ScreenRequest,
    clock: Clock,
    signal?: AbortSignal,
  ): Promise<ShownScreen>;
  personalRowKeys(screen: AudienceScreen): string[];
  fetchRow(
    reads: Pick<ContentReads, "getPersonalRow">,
    rowKey: string,
    signal?: AbortSignal,
  ): Promise<PersonalRowState>;
  nowMs(shown: ShownScreen, clock: Clock): number;
  build(options: ScreenBuildOptions): HomeBlock[];
}

/** Null while the viewer's audience isn't known. */
export function screenRequest(
  key: string,
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
  platform: ScreenPlatform,
  contentVersion?: number,
): ScreenRequest | null {
  const query = screenQueryFor(profile, policy, platform, contentVersion);
  return query.audience ? { key, query } : null;
}

export const screenCacheKey = ({ key, query }: ScreenRequest): string =>
  [key, query.audience, query.platform, query.maxMaturityRank].map((part) => part ?? "").join("|");

async function fetchRow(
  reads: Pick<ContentReads, "getPersonalRow">,
  rowKey: string,
  signal?: AbortSignal,
): Promise<PersonalRowState> {
  try {
    return { status: "ready", row: await reads.getPersonalRow(rowKey, signal) };
  } catch (error) {
    if (isAbortError(error)) throw error;
    return { status: "error" };
  }
}

export function screenModel(key: string): ScreenModel {
  return {
    key,
    request: (...viewer) => screenRequest(key, ...viewer),
    readyToFetch,
    fits: (shown, profile, policy) =>
      screenFitsProfile(shown.screen, profile, policy, shown.fetchedFor) ? shown : undefined,
    fromCache(stored, clock) {
      if (!isAudienceScreen(stored) || stored.key !== key) return undefined;
      const { cachedFor } = stored as { cachedFor?: string };
      return {
        screen: stored,
        receivedAt: clock.now(),
        ...(cachedFor !== undefined && { fetchedFor: cachedFor }),
      };
    },
    shouldRefetch: contentVersionMoved,
    fetchScreen: async (reads, request, clock, signal) => ({
      screen: await reads.getScreen(request.key, request.query, signal),
      receivedAt: clock.now(),
    }),
    personalRowKeys,
    fetchRow,
    nowMs: (shown, clock) => screenNow(shown, clock.now()),
    build: ({ loaded, clock, ...rest }) =>
      loaded ? buildHome({ ...rest, screen: loaded.screen, nowMs: screenNow(loaded, clock.now()) }) : [],
  };
}

export const homeModel = screenModel("home");
export const searchBrowse = screenModel("search-browse");
export const liveScreen = screenModel("live");
