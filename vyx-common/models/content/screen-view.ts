import { entryOf } from "../values";
import { artworkFor } from "./artwork-images";
import { channelCard, channelFor, titleCard } from "./cards";
import type { Viewer } from "./content-reads";
import { localised, present, type ReadContext } from "./read-context";
import type { ReleaseSection, ScreenSectionRecord } from "./release";
import type { AudienceScreen, GenreItem, ScreenSection, SectionItem, ShortItem } from "./screen-records";
import { isKidsAudience, shortVisible, titleVisible } from "./visibility";

/** Kids have a home of their own, which they ask for as "home". */
const keyFor = (screenKey: string, audience: string) =>
  screenKey === "home" && isKidsAudience(audience) ? "kids-home" : screenKey;

export const releaseScreenKey = (
  screenKey: string,
  { audience, deviceClass }: Pick<Viewer, "audience" | "deviceClass">,
): string => [keyFor(screenKey, audience), audience, deviceClass].join("|");

export const releaseSections = (
  { release, viewer }: ReadContext,
  screenKey: string,
): readonly ScreenSectionRecord[] | undefined =>
  entryOf(release.screens, releaseScreenKey(screenKey, viewer));

function titleItem(context: ReadContext, id: string, rank?: number): SectionItem | undefined {
  const title = entryOf(context.release.titles, id);
  if (!title || !titleVisible(context, id)) return undefined;
  return { ...titleCard(context, id, title), ...present({ rank }) };
}

function episodeItem(context: ReadContext, id: string): SectionItem | undefined {
  const episode = entryOf(context.release.episodes, id);
  const title = episode && entryOf(context.release.titles, episode.series);
  if (!title || !titleVisible(context, episode.series)) return undefined;
  return {
    ...titleCard(context, episode.series, title),
    episode: {
      id,
      seasonNumber: episode.season,
      number: episode.num,
      name: localised(context, episode.name),
      durationSec: episode.sec,
      ...present({ creditsStart: episode.stream?.credits }),
    },
  };
}

function channelItem(context: ReadContext, id: string, onlyOnAir: boolean): SectionItem | undefined {
  const channel = entryOf(context.release.channels, id);
  const found = channel && channelFor(context, id, channel);
  if (!found || (onlyOnAir && !found.slot)) return undefined;
  return channelCard(context, id, channel, found.slot);
}

function shortItem(context: ReadContext, id: string): ShortItem | undefined {
  const short = entryOf(context.release.shorts, id);
  if (!short || !shortVisible(context, short)) return undefined;
  return {
    kind: "short",
    id,
    name: localised(context, short.name),
    durationSec: short.sec,
    hlsUrl: short.hls,
    ...present({ linkedTitleId: short.title }),
    artwork: artworkFor(context, short.art),
  };
}

/** Visible titles by genre, counted in one pass for all the genres of a section. */
function countByGenre(context: ReadContext): ReadonlyMap<string, number> {
  const counts = new Map<string, number>();
  for (const [id, { genres }] of Object.entries(context.release.titles)) {
    if (!titleVisible(context, id)) continue;
    for (const genre of new Set(genres)) counts.set(genre, (counts.get(genre) ?? 0) + 1);
  }
  return counts;
}

function genreItem(context: ReadContext, id: string, count = 0): GenreItem | undefined {
  const genre = entryOf(context.release.genres, id);
  if (!genre || count === 0) return undefined;
  const artwork = artworkFor(context, genre.art, ["hero16x9"]);
  return {
    kind: "genre",
    id,
    name: localised(context, genre.name),
    count,
    ...(Object.keys(artwork).length > 0 && { artwork }),
  };
}

function itemReader(context: ReadContext, { of, type }: ReleaseSection) {
  switch (of) {
    case "title":
      return (id: string, rank?: number) => titleItem(context, id, type === "top10" ? rank : undefined);
    case "episode":
      return (id: string) => episodeItem(context, id);
    case "channel":
      return (id: string) => channelItem(context, id, type === "live-now");
    case "short":
      return (id: string) => shortItem(context, id);
    case "genre": {
      const counts = countByGenre(context);
      return (id: string) => genreItem(context, id, counts.get(id));
    }
  }
}

function sectionItems(context: ReadContext, section: ReleaseSection): SectionItem[] {
  const arabic = context.viewer.lang === "ar" ? section.itemsAr : undefined;
  const ranks = arabic ? section.ranksAr : section.ranks;
  const read = itemReader(context, section);
  return (arabic ?? section.items).flatMap((id, position) => read(id, ranks?.[position]) ?? []);
}

function sectionView(context: ReadContext, section: ScreenSectionRecord): ScreenSection | undefined {
  const { id, type } = section;
  const head = { id, type, title: localised(context, section.title), ...present({ cardSize: section.size }) };
  if (section.personal) {
    const row = context.personal?.(section.row, context.viewer);
    return row && { ...head, personal: true, rowKey: row.rowKey, items: [] };
  }
  const items = sectionItems(context, section);
  return items.length > 0 ? { ...head, personal: false, items } : undefined;
}

export function screenView(context: ReadContext, screenKey: string): AudienceScreen | undefined {
  const { release, viewer, now } = context;
  if (screenKey === "kids-home" && !isKidsAudience(viewer.audience)) return undefined;
  const sections = releaseSections(context, screenKey);
  return (
    sections && {
      key: keyFor(screenKey, viewer.audience),
      audience: viewer.audience,
      platform: viewer.platform,
      lang: viewer.lang,
      dir: viewer.lang === "ar" ? "rtl" : "ltr",
      contentVersion: release.v,
      generatedAt: new Date(now).toISOString(),
      sections: sections.flatMap((section) => sectionView(context, section) ?? []),
    }
  );
}
