import { entryOf } from "../values";
import { imageFor } from "./artwork-images";
import { titleCard } from "./cards";
import { localised, present, type ReadContext } from "./read-context";
import type { ReleaseSlide, ReleaseTitle, SlidePlatform } from "./release";
import type { ArtworkSlot, HeroSlide } from "./screen-records";
import { releaseSections } from "./screen-view";
import { isWithin, titleVisible } from "./visibility";

export const HERO_MAX_SLIDES = 5;
export const HERO_DEFAULT_FADE = 0.7;

const suits = ({ platforms = [] }: ReleaseSlide, platform: SlidePlatform | undefined) =>
  platform === undefined || platforms.length === 0 || platforms.includes(platform);

function genreNames(context: ReadContext, title: ReleaseTitle): Record<string, string> {
  return Object.fromEntries(
    title.genres.flatMap((id) => {
      const genre = entryOf(context.release.genres, id);
      return genre ? [[id, localised(context, genre.name)] as const] : [];
    }),
  );
}

function slideView(context: ReadContext, slide: ReleaseSlide): HeroSlide | undefined {
  const title = entryOf(context.release.titles, slide.titleId);
  if (!title || !titleVisible(context, slide.titleId) || !isWithin(slide, context.now)) return undefined;
  const picture = (artId: string | undefined, slot: ArtworkSlot) =>
    artId === undefined ? undefined : imageFor(context, artId, slot);
  const image = picture(slide.image, context.viewer.deviceClass === "tv" ? "heroTV" : "heroMobile");
  if (!image) return undefined;
  return {
    card: titleCard(context, slide.titleId, title),
    image,
    fade: slide.fade ?? HERO_DEFAULT_FADE,
    ...present({
      imageWide: picture(slide.imageWide, "heroTV"),
      logo: picture(slide.logo, "titleLogo"),
      badge: slide.badge,
      framing: slide.framing,
      framingWide: slide.framingWide,
    }),
    genreNames: genreNames(context, title),
  };
}

export function heroSlidesView(
  context: ReadContext,
  screenKey: string,
  platform?: SlidePlatform,
): HeroSlide[] {
  const hero = releaseSections(context, screenKey)?.find((section) => section.type === "hero");
  if (!hero || hero.personal) return [];
  const slides = (context.viewer.lang === "ar" ? hero.slidesAr : hero.slides) ?? [];
  return slides
    .flatMap((slide) => (suits(slide, platform) && slideView(context, slide)) || [])
    .slice(0, HERO_MAX_SLIDES);
}
