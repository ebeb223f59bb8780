import type { LocalText } from "vyx-common/models/content";
import { CHANNELS, GENRES, TITLES, text } from "../catalogue";
import { ids } from "../ids";
import type { ArtRole } from "./variants";

/** A picture to draw: everything that its look follows from. */
export interface ArtJob {
  id: string;
  role: ArtRole;
  slug: string;
  alt: LocalText;
}

const job = (role: ArtRole, slug: string, alt: LocalText): ArtJob => ({
  id: ids.art(role, slug),
  role,
  slug,
  alt,
});

const artwork = (name: LocalText) => text(`${name.en} artwork`, `صورة ${name.ar}`);
const hero = (name: LocalText) => text(`${name.en} hero`, `صورة ${name.ar}`);

/** The pictures of the catalogue, in the order in which the release lists them. */
export function releaseArt(): ArtJob[] {
  const titles = TITLES.flatMap(({ slug, name }) => [
    job("hero16x9", slug, artwork(name)),
    job("poster2x3", slug, artwork(name)),
    job("heroMobile", slug, hero(name)),
    job("heroTV", slug, hero(name)),
    job("heroTVAr", slug, hero(name)),
  ]);
  const stills = TITLES.flatMap((title) =>
    title.kind === "film"
      ? []
      : title.seasons.flatMap((episodes, season) =>
          episodes.map(({ name }, at) => job("still16x9", `${title.slug}-${season + 1}-${at + 1}`, name)),
        ),
  );
  const channels = CHANNELS.flatMap(({ slug, name }) => [
    job("logo", slug, name),
    job("channel", slug, name),
  ]);
  const genres = Object.entries(GENRES).map(([id, name]) => job("genre", id, name));
  return [...titles, ...stills, ...channels, ...genres].sort((one, other) => (one.id < other.id ? -1 : 1));
}
