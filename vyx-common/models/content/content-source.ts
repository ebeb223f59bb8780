import type { Timers } from "../ports";
import { ApiError, NETWORK_ERROR } from "../service";
import type { ContentReads, ScreenQuery, Viewer } from "./content-reads";
import { guideView } from "./guide-view";
import { heroSlidesView } from "./hero-slides-view";
import { liveView } from "./live-view";
import type { ReadContext } from "./read-context";
import type { ContentRelease, PersonalRowName, SlidePlatform } from "./release";
import type { HeroSlide } from "./screen-records";
import { screenView } from "./screen-view";
import { relatedView, seasonView, titleView } from "./title-views";

export interface ContentSourceOptions extends Pick<ReadContext, "personal" | "image"> {
  release(): ContentRelease | undefined;
  viewer(): Viewer;
  clock: Pick<Timers, "now">;
}

/** Serves the content reads from the held release, in the service's shapes. */
export interface ContentSource extends ContentReads {
  heroSlides(screenKey: string, platform?: SlidePlatform): HeroSlide[];
}

const deviceClassOf = (platform: string) =>
  platform === "tvos" || platform === "androidtv" ? "tv" : "other";

/** The viewer that a screen query speaks of. What is known of the reader counts only for the reader's audience. */
export function queryViewer(viewer: Viewer, query: ScreenQuery): Viewer {
  const audience = query.audience ?? viewer.audience;
  const own = audience === viewer.audience ? viewer : undefined;
  return {
    audience,
    platform: query.platform ?? viewer.platform,
    deviceClass: query.platform ? deviceClassOf(query.platform) : viewer.deviceClass,
    lang: viewer.lang,
    maxMaturityRank: query.maxMaturityRank ?? own?.maxMaturityRank,
    blocked: own?.blocked,
  };
}

const BECAUSE = "because";

export function createContentSource(options: ContentSourceOptions): ContentSource {
  const { personal, image } = options;

  function contextFor(viewer: Viewer): ReadContext {
    const release = options.release();
    if (!release) throw new ApiError(0, NETWORK_ERROR);
    return { release, viewer, now: options.clock.now(), personal, image };
  }

  async function read<T>(view: (context: ReadContext) => T | undefined, viewer = options.viewer()) {
    const found = view(contextFor(viewer));
    if (found === undefined) throw new ApiError(404, "NOT_FOUND");
    return found;
  }

  return {
    getScreen: async (screenKey, query) =>
      read((context) => screenView(context, screenKey), queryViewer(options.viewer(), query)),
    getPersonalRow: (rowKey) =>
      read(({ viewer }) =>
        personal?.((rowKey.startsWith(BECAUSE) ? BECAUSE : rowKey) as PersonalRowName, viewer),
      ),
    getTitle: (titleId) => read((context) => titleView(context, titleId)),
    getSeasonEpisodes: (titleId, number) => read((context) => seasonView(context, titleId, number)),
    getRelatedTitles: (titleId) => read((context) => relatedView(context, titleId)),
    getLive: () => read(liveView),
    getGuide: (query) => read((context) => guideView(context, query)),
    heroSlides: (screenKey, platform) => heroSlidesView(contextFor(options.viewer()), screenKey, platform),
  };
}
