import { entryOf } from "../values";
import type { ReadContext } from "./read-context";
import type { ArtSlots } from "./release";
import type { Artwork, ArtworkImage, ArtworkSlot } from "./screen-records";

/** The variant that suits a slot; an image without it gives its original, else whatever it has first. */
export const SLOT_VARIANT: Readonly<Record<ArtworkSlot, string>> = {
  hero16x9: "16x9-1280",
  poster2x3: "2x3-480",
  square: "1x1-240",
  vertical9x16: "9x16-720",
  still16x9: "16x9-640",
  logo: "original",
  heroTV: "16x9-1920",
  heroTVAr: "16x9-1920",
  heroMobile: "5x6-1200",
  heroMobileAr: "5x6-1200",
  titleLogo: "logo-900",
  logoAr: "logo-900",
};

export const CHANNEL_ART_SLOTS: readonly string[] = ["logo", "hero16x9"] satisfies ArtworkSlot[];

export function imageFor(context: ReadContext, artId: string, slot: string): ArtworkImage | undefined {
  const variants = entryOf(context.release.art, artId);
  if (!variants) return undefined;
  const choices = [entryOf(SLOT_VARIANT, slot), "original", Object.keys(variants)[0]];
  const variant = choices.find((choice) => choice !== undefined && Object.hasOwn(variants, choice));
  if (variant === undefined) return undefined;
  const url = context.image ? context.image(artId, variant, slot) : variants[variant]?.url;
  if (!url) return undefined;
  const texts = Object.values(variants).find(({ alt }) => alt)?.alt;
  const alt = texts?.[context.viewer.lang] || texts?.en;
  return alt ? { url, alt } : { url };
}

export function artworkFor(context: ReadContext, slots: ArtSlots = {}, only?: readonly string[]): Artwork {
  const images = Object.entries(slots).flatMap(([slot, artId]) => {
    const image = !only || only.includes(slot) ? imageFor(context, artId, slot) : undefined;
    return image ? [[slot, image] as const] : [];
  });
  return Object.fromEntries(images);
}
