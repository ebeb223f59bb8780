import type { LocalText } from "vyx-common/models/content";
import type { ArtJob, LogoPicture, ScenePicture } from "../art/plan";
import { type CatalogueTitle, CHANNELS, GENRE_IDS, GENRES, type Series, TITLES, text } from "../catalogue";
import { ids } from "../ids";
import { CHANNEL_LOOKS } from "./channels";
import { GENRE_SCENES } from "./genres";
import { STILLS } from "./stills";
import { KEY_ART } from "./titles";

const artwork = (name: LocalText) => text(`${name.en} artwork`, `صورة ${name.ar}`);
const hero = (name: LocalText) => text(`${name.en} hero`, `صورة ${name.ar}`);

function known<T>(table: Readonly<Record<string, T>>, slug: string): T {
  const found = table[slug];
  if (!found) throw new Error(`No picture is described for ${slug}`);
  return found;
}

function titlePictures({ slug, name, audio }: CatalogueTitle): ScenePicture[] {
  const { scene, ...letters } = known(KEY_ART, slug);
  const lettering = { name, lead: audio[0] ?? "ar", ...letters };
  const picture = (role: ScenePicture["role"], alt: LocalText): ScenePicture => ({
    id: ids.art(role, slug),
    role,
    alt,
    scene,
    seed: slug,
  });
  return [
    { ...picture("hero16x9", artwork(name)), lettering },
    { ...picture("poster2x3", artwork(name)), lettering },
    picture("heroMobile", hero(name)),
    picture("heroTV", hero(name)),
    picture("heroTVAr", hero(name)),
  ];
}

function episodeStills({ slug, seasons }: Series): ScenePicture[] {
  return seasons.flatMap((episodes, season) =>
    episodes.map(({ name }, at): ScenePicture => {
      const seed = `${slug}-${season + 1}-${at + 1}`;
      const scene = STILLS[slug]?.[season]?.[at];
      if (!scene) throw new Error(`No still is described for ${seed}`);
      return { id: ids.art("still16x9", seed), role: "still16x9", alt: name, scene, seed };
    }),
  );
}

function channelPictures({ slug, name }: (typeof CHANNELS)[number]): ArtJob[] {
  const { scene, colours } = known(CHANNEL_LOOKS, slug);
  const logo: LogoPicture = {
    id: ids.art("logo", slug),
    role: "logo",
    alt: name,
    logo: { slug, name, colours },
  };
  return [logo, { id: ids.art("channel", slug), role: "channel", alt: name, scene, seed: slug }];
}

/** The pictures of the release, in the order in which it lists them. */
export function releasePictures(): ArtJob[] {
  return [
    ...TITLES.flatMap(titlePictures),
    ...TITLES.flatMap((title) => (title.kind === "series" ? episodeStills(title) : [])),
    ...CHANNELS.flatMap(channelPictures),
    ...GENRE_IDS.map(
      (id): ScenePicture => ({
        id: ids.art("genre", id),
        role: "genre",
        alt: GENRES[id],
        scene: GENRE_SCENES[id],
        seed: id,
      }),
    ),
  ].sort((one, other) => (one.id < other.id ? -1 : 1));
}
