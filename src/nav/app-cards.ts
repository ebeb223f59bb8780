/*
 * Wraps the shared library's card builders so that their targets fit the application's routes, and
 * picks out the pictures with which channels are drawn.
 */
import type { ArtworkImage, CardShape, ChannelItem, SectionItem } from "vyx-common/models/content";
import * as library from "vyx-common/models/home";
import { withAppTarget } from "./app-target";

type Channel = Pick<ChannelItem, "artwork">;

export const titleItem = (...card: Parameters<typeof library.titleItem>): library.CardItem =>
  withAppTarget(library.titleItem(...card));

export const channelItem = (...card: Parameters<typeof library.channelItem>): library.CardItem =>
  withAppTarget(library.channelItem(...card));

/**
 * An image without a url counts as no image, and the copy carries nothing but url and alt.
 */
const imageIn = (image: ArtworkImage | undefined): ArtworkImage | undefined =>
  image?.url ? { url: image.url, ...(image.alt && { alt: image.alt }) } : undefined;

/**
 * A missing picture leaves its key out altogether, so spreading the result over other props does
 * not overwrite them with undefined.
 */
export function channelArt({ artwork }: Channel): { image?: ArtworkImage; logo?: ArtworkImage } {
  const image = imageIn(artwork.hero16x9);
  const logo = imageIn(artwork.logo);
  return { ...(image && { image }), ...(logo && { logo }) };
}

/**
 * Alt is filled in where the artwork has none, so callers can pass it on without a check.
 */
export function channelLogo({ artwork }: Channel): Required<ArtworkImage> | undefined {
  const logo = imageIn(artwork.logo);
  return logo && { url: logo.url, alt: logo.alt ?? "" };
}

/** Channels are drawn wide as soon as one of them has a wide picture. */
export const channelsShape = (items: readonly SectionItem[]): CardShape =>
  items.some((item) => item.kind === "channel" && item.artwork.hero16x9?.url) ? "landscape-240" : "square";
