import { useEffect, useState, useSyncExternalStore } from "react";
import type { ImageSource } from "vyx-common/models/content";
import type { Unsubscribe } from "vyx-common/models/ports";
import { type ArtSource, artFallback, artSource, bundledSource } from "./artwork-sources";
import type { PackagedImage } from "./content-bundle";
import { contentImageSource, onArtworkRetry, onContentArt } from "./content-runtime";

/** The image for a URL in the current release, or a placeholder while its file loads. */
export type ContentArtImage = { kind: "image"; source: ArtSource } | { kind: "skeleton" };

export interface ArtImage {
  source: ArtSource;
  /** Every source failed: draw a placeholder. */
  failed: boolean;
  /** The image is loading. */
  skeleton: boolean;
  /** For the image view that couldn't draw `source`. */
  onError(): void;
}

const SKELETON: ContentArtImage = { kind: "skeleton" };
const images = new Map<string | PackagedImage, ContentArtImage>();

/** Returns the same object for the same image, so that views needn't re-render. */
function imageOf(key: string | PackagedImage, source: () => ArtSource): ContentArtImage {
  const known = images.get(key);
  if (known) return known;
  const image: ContentArtImage = { kind: "image", source: source() };
  images.set(key, image);
  return image;
}

function artOf(url: string, image: ImageSource<PackagedImage>): ContentArtImage | undefined {
  switch (image.kind) {
    case "bundled":
      return imageOf(image.asset, () => bundledSource(image.asset, url));
    case "file":
      return imageOf(image.path, () => ({ uri: image.path }));
    case "url":
      return imageOf(image.url, () => ({ uri: image.url }));
    case "skeleton":
      return SKELETON;
    case "none":
      return undefined;
  }
}

export function contentArt(url: string | undefined): ContentArtImage | undefined {
  const image = contentImageSource(url);
  return url && image ? artOf(url, image) : undefined;
}

export const resetContentArt = (): void => images.clear();

const neverTold = (): Unsubscribe => () => {};

/** Re-renders its caller once an image that was loading has arrived or failed. */
export function useContentArt(url: string | undefined): ContentArtImage | undefined {
  const isWaiting = contentArt(url) === SKELETON;
  return useSyncExternalStore(isWaiting ? onContentArt : neverTold, () => contentArt(url));
}

interface Failure {
  url: string;
  /** Shown in place of the source that failed; undefined when none is left. */
  next?: ArtSource;
}

/** The image to render for a URL. */
export function useArtImage(url: string | undefined): ArtImage | undefined {
  const art = useContentArt(url);
  const [failure, setFailure] = useState<Failure>();
  const current = failure?.url === url ? failure : undefined;
  const failed = current !== undefined && !current.next;
  useEffect(() => (failed ? onArtworkRetry(() => setFailure(undefined)) : undefined), [failed]);

  if (!url) return undefined;
  if (!current && art?.kind === "skeleton") {
    return { source: artSource(url), failed: false, skeleton: true, onError() {} };
  }
  const released = art?.kind === "image" ? art.source : undefined;
  const source = current?.next ?? released ?? artSource(url);
  return {
    source,
    failed,
    skeleton: false,
    onError() {
      const next = source === released ? artSource(url) : artFallback(url, source);
      setFailure({ url, next: next?.uri === source.uri ? undefined : next });
    },
  };
}
