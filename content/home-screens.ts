/*
 * Turns a content release into the signed-out Android TV home in one language, and lists the
 * pictures that such a screen needs. Sections marked personal are dropped, and the item ids of the
 * others are resolved into titles or channels with full image addresses. An id that the release
 * lacks stops the build with an error instead of leaving a hole in a row. The picture list is read
 * from the finished screen, so it depends on the artwork slots filled here.
 */
import type {
  Artwork,
  ArtworkSlot,
  AudienceScreen,
  ChannelItem,
  ContentLanguage,
  ContentRelease,
  LocalText,
  ReleaseSection,
  ScreenSection,
  TitleItem,
} from "vyx-common/models/content";
import { MEDIA_ORIGIN } from "./streams";

/** A channel's logo in its own format, beside the sizes that the release keeps. */
export type LogoFile = (artId: string) => "original.webp" | "original.png";

export const assetUrl = (artId: string, file: string) => `${MEDIA_ORIGIN}/media/assets/${artId}/${file}`;

/**
 * Artwork slots that aren't listed here don't reach a title item, even when the title has art for
 * them.
 */
const TITLE_FILES = {
  hero16x9: "16x9-1280.webp",
  poster2x3: "2x3-480.webp",
  square: "1x1-240.webp",
  vertical9x16: "9x16-720.webp",
  heroMobile: "original.png",
  heroTV: "original.png",
  heroTVAr: "original.png",
} as const satisfies Partial<Record<ArtworkSlot, string>>;

/**
 * In English, heroTV and heroTVAr give "hero", but hero16x9 gives "artwork", because the pattern
 * wants Mobile or TV right after "hero". Arabic makes no such difference.
 */
const altText = (name: LocalText, slot: string, lang: ContentLanguage) =>
  lang === "ar" ? `صورة ${name.ar}` : `${name.en} ${/^hero(Mobile|TV)/.test(slot) ? "hero" : "artwork"}`;

/** A guest's television home in both languages, as the service would send it for this release. */
export function homeScreen(
  release: ContentRelease,
  lang: ContentLanguage,
  generatedAt: string,
  logoFile: LogoFile,
): AudienceScreen {
  function titleItem(id: string, rank: number | undefined): TitleItem {
    const title = release.titles[id];
    if (!title) throw new Error(`No title ${id}`);
    const artwork: Partial<Record<ArtworkSlot, { url: string; alt: string }>> = {};
    for (const [slot, file] of Object.entries(TITLE_FILES) as [ArtworkSlot, string][]) {
      const artId = title.art[slot];
      // A title may lack some artwork, and its slot is then left out. A channel, by contrast, must
      // have both its pictures.
      if (artId) artwork[slot] = { url: assetUrl(artId, file), alt: altText(title.name, slot, lang) };
    }
    return {
      kind: "title",
      id,
      titleKind: title.kind,
      name: title.name[lang],
      tagline: title.tag?.[lang],
      synopsis: title.syn?.[lang],
      year: title.year,
      rating: title.rating,
      maturityRank: title.mat,
      kidsSafe: title.kids,
      ...(title.min && { runtimeMin: title.min }),
      genres: title.genres,
      artwork,
      ...(rank && { rank }),
    };
  }

  /** Without its programme: a build outlives every programme that it could name. */
  function channelItem(id: string): ChannelItem {
    const channel = release.channels[id];
    // The empty fallback lets an unknown id reach the check below, so it gets the same error as a
    // channel without artwork.
    const { logo, hero16x9 } = channel?.art ?? {};
    if (!channel || !logo || !hero16x9) throw new Error(`No channel ${id} with artwork`);
    const artwork: Artwork = {
      logo: { url: assetUrl(logo, logoFile(logo)), alt: channel.name[lang] },
      hero16x9: { url: assetUrl(hero16x9, "16x9-1280.webp"), alt: channel.name[lang] },
    };
    return {
      kind: "channel",
      id,
      name: channel.name[lang],
      number: channel.num,
      kidsSafe: channel.kids,
      live: false,
      artwork,
    };
  }

  // Ids in a section that isn't of channels are looked up as titles. Ranks pair with items by
  // position and count from 1, as titleItem leaves out a rank of 0. Arabic slides are used only
  // where the section has slides at all.
  const section = ({ id, type, title, size, of, items, ranks, slides, slidesAr }: ReleaseSection) => ({
    id,
    type,
    title: title[lang],
    ...(size && { cardSize: size }),
    personal: false,
    items: items.map((item, at) => (of === "channel" ? channelItem(item) : titleItem(item, ranks?.[at]))),
    ...(slides && { slides: lang === "ar" ? slidesAr : slides }),
  });

  // A release without this screen gives a home with no sections, not an error.
  const sections = release.screens["home|signed-out|tv"] ?? [];
  return {
    key: "home",
    audience: "signed-out",
    platform: "androidtv",
    lang,
    dir: lang === "ar" ? "rtl" : "ltr",
    contentVersion: release.v,
    generatedAt,
    sections: sections.flatMap((each): ScreenSection[] => (each.personal ? [] : [section(each)])),
  };
}

/** The pictures that the home builder draws from such a screen, each once, in reading order. */
export function drawnImages(screen: AudienceScreen): string[] {
  const urls = screen.sections.flatMap(({ type, items }) =>
    items.flatMap((item) => {
      if (item.kind === "channel") return [item.artwork.hero16x9?.url, item.artwork.logo?.url];
      return [type === "hero" ? item.artwork?.hero16x9?.url : item.artwork?.poster2x3?.url];
    }),
  );
  // A set keeps the place of the first appearance, so a title that is in two rows counts where it
  // is first seen. Missing artwork is filtered out before that.
  return [...new Set(urls.filter((url) => url !== undefined))];
}
