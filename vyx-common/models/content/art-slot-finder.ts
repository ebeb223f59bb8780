import { entryOf } from "../values";
import type { ContentStore } from "./content-store";
import type { ContentRelease } from "./release";

export interface ArtSlot {
  artId: string;
  variant: string;
}

const MEDIA_PATH = /\/media\/assets\/([^/?#]+)\/([^/.?#]+)\.[A-Za-z0-9]+(?:[?#].*)?$/;
const HASHED_PATH = /\/content\/a\/[0-9a-f]{6,64}-([^/?#]+)\.[A-Za-z0-9]+(?:[?#].*)?$/;

function variantOf({ art }: ContentRelease, { artId, variant }: ArtSlot) {
  const variants = entryOf(art, artId);
  return variants && entryOf(variants, variant);
}

/** Art id and variant are joined by a dash, and both may hold dashes of their own. */
function* splits(name: string): Generator<ArtSlot> {
  for (let dash = name.indexOf("-"); dash !== -1; dash = name.indexOf("-", dash + 1)) {
    yield { artId: name.slice(0, dash), variant: name.slice(dash + 1) };
  }
}

function slotInPath(release: ContentRelease, url: string): ArtSlot | undefined {
  const isHeld = (slot: ArtSlot) => variantOf(release, slot) !== undefined;
  const [, artId, variant] = MEDIA_PATH.exec(url) ?? [];
  if (artId && variant) return isHeld({ artId, variant }) ? { artId, variant } : undefined;
  const name = HASHED_PATH.exec(url)?.[1];
  if (name) for (const slot of splits(name)) if (isHeld(slot)) return slot;
  return undefined;
}

function slotsByUrl({ art }: ContentRelease): ReadonlyMap<string, ArtSlot> {
  const slots = new Map<string, ArtSlot>();
  for (const [artId, variants] of Object.entries(art)) {
    for (const [variant, { url }] of Object.entries(variants)) slots.set(url, { artId, variant });
  }
  return slots;
}

/** Finds the image of the active release behind a URL, also when it was issued under another address. */
export function createArtSlotFinder(
  content: Pick<ContentStore, "active">,
): (url: string) => ArtSlot | undefined {
  let indexed: ContentRelease | undefined;
  let byUrl: ReadonlyMap<string, ArtSlot> = new Map();

  return (url) => {
    const release = content.active();
    if (!release) return undefined;
    const inPath = slotInPath(release, url);
    // Most URLs say it themselves, which spares the first frame an index of every image.
    if (inPath && variantOf(release, inPath)?.url === url) return inPath;
    if (release !== indexed) {
      indexed = release;
      byUrl = slotsByUrl(release);
    }
    return byUrl.get(url) ?? inPath;
  };
}
