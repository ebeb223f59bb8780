import type { ScreenPlatform } from "../../i18n";
import type { GuideSpan, LiveNow } from "./live-records";
import type { AudienceScreen, PersonalRow } from "./screen-records";
import type { RelatedList, SeasonPage, TitlePage } from "./title-records";

export type Audience = "adult" | "signed-out" | "kids-0-4" | "kids-5-8" | "kids-9-12";
export type DeviceClass = "tv" | "other";
export type ContentLanguage = "en" | "ar";

export interface ScreenQuery {
  platform?: ScreenPlatform;
  audience?: Audience;
  maxMaturityRank?: number;
  /** Content version. */
  v?: number;
}

export interface GuideQuery {
  from?: string;
  days?: number;
}

export interface PersonalRowOptions {
  limit?: number;
  sort?: string;
}

/** Who a response is for. */
export interface Viewer {
  audience: Audience;
  deviceClass: DeviceClass;
  platform: ScreenPlatform;
  lang: ContentLanguage;
  maxMaturityRank?: number;
  /** Title ids. */
  blocked?: readonly string[];
}

/** The content reads. The service and the held release return the same shapes. */
export interface ContentReads {
  getScreen(screenKey: string, query: ScreenQuery, signal?: AbortSignal): Promise<AudienceScreen>;
  getPersonalRow(rowKey: string, signal?: AbortSignal, options?: PersonalRowOptions): Promise<PersonalRow>;
  getTitle(titleId: string, signal?: AbortSignal): Promise<TitlePage>;
  getSeasonEpisodes(titleId: string, seasonNumber: number, signal?: AbortSignal): Promise<SeasonPage>;
  getRelatedTitles(titleId: string, signal?: AbortSignal): Promise<RelatedList>;
  getLive(signal?: AbortSignal): Promise<LiveNow>;
  getGuide(query?: GuideQuery, signal?: AbortSignal): Promise<GuideSpan>;
}
