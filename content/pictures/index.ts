/*
 * Plans every picture of the catalogue as a list of jobs, without drawing any. Titles, episodes,
 * channels and genres are joined by slug or id with the tables that describe their scenes, and
 * each match becomes one or more jobs with an id, a role, an alternative text and the variants to
 * make. Two lists come out, one for the built-in release and one for the next, both sorted by id.
 * A title, channel or episode that has no description stops the planning with an error.
 */
import type { LocalText } from "vyx-common/models/content";
import type { Lettering } from "../art/lettering";
import type { ArtJob, LogoPicture, ScenePicture, TitlePicture } from "../art/plan";
import { shownVariantsOf, variantsOf } from "../art/variants";
import { type CatalogueTitle, CHANNELS, GENRE_IDS, GENRES, type Series, TITLES, text } from "../catalogue";
import { MORE_FILMS } from "../catalogue/more-films";
import { ids } from "../ids";
import { CHANNEL_LOOKS } from "./channels";
import { GENRE_SCENES } from "./genres";
import { MORE_KEY_ART } from "./more-films";
import { STILLS } from "./stills";
import { KEY_ART } from "./titles";

const artwork = (name: LocalText) => text(`${name.en} artwork`, `صورة ${name.ar}`);
const hero = (name: LocalText) => text(`${name.en} hero`, `صورة ${name.ar}`);

/**
 * Where both tables describe a slug, the one from MORE_KEY_ART wins.
 */
const EVERY_KEY_ART = { ...KEY_ART, ...MORE_KEY_ART };

/**
 * The tables are keyed by any string, so a missing slug passes the compiler and has to be caught
 * here.
 */
function known<T>(table: Readonly<Record<string, T>>, slug: string): T {
  const found = table[slug];
  if (!found) throw new Error(`No picture is described for ${slug}`);
  return found;
}

/**
 * Lets titlePictures take either variantsOf or shownVariantsOf, which the two releases choose
 * between.
 */
type Sizes = typeof variantsOf;

/**
 * Everything in the key art but its scene describes the letters. The title's first audio language
 * leads, or Arabic where it lists none.
 */
function letteringOf({ slug, name, audio }: CatalogueTitle): Lettering {
  const { scene: _, ...letters } = known(EVERY_KEY_ART, slug);
  return { name, lead: audio[0] ?? "ar", ...letters };
}

function titlePictures(title: CatalogueTitle, sizes: Sizes): ScenePicture[] {
  const { slug, name } = title;
  const { scene } = known(EVERY_KEY_ART, slug);
  const lettering = letteringOf(title);
  const picture = (role: ScenePicture["role"], alt: LocalText): ScenePicture => ({
    id: ids.art(role, slug),
    role,
    alt,
    variants: sizes(role),
    scene,
    seed: slug,
  });
  // All five share one scene and seed. Only the first two carry the title's lettering; the heroes
  // are drawn without it.
  return [
    { ...picture("hero16x9", artwork(name)), lettering },
    { ...picture("poster2x3", artwork(name)), lettering },
    picture("heroMobile", hero(name)),
    picture("heroTV", hero(name)),
    picture("heroTVAr", hero(name)),
  ];
}

const titleLogos = (title: CatalogueTitle): TitlePicture[] =>
  (["titleLogo", "logoAr"] as const).map((role) => ({
    id: ids.art(role, title.slug),
    role,
    alt: title.name,
    variants: variantsOf(role),
    lettering: letteringOf(title),
  }));

function episodeStills({ slug, seasons }: Series): ScenePicture[] {
  return seasons.flatMap((episodes, season) =>
    episodes.map(({ name }, at): ScenePicture => {
      // Counts from one, while the table counts from zero: the second episode in the first season
      // of tin-whale has the seed "tin-whale-1-2" and its scene at [0][1].
      const seed = `${slug}-${season + 1}-${at + 1}`;
      const scene = STILLS[slug]?.[season]?.[at];
      if (!scene) throw new Error(`No still is described for ${seed}`);
      return {
        id: ids.art("still16x9", seed),
        role: "still16x9",
        alt: name,
        variants: variantsOf("still16x9"),
        scene,
        seed,
      };
    }),
  );
}

function channelPictures({ slug, name }: (typeof CHANNELS)[number]): ArtJob[] {
  const { scene, colours } = known(CHANNEL_LOOKS, slug);
  const logo: LogoPicture = {
    id: ids.art("logo", slug),
    role: "logo",
    alt: name,
    variants: variantsOf("logo"),
    logo: { slug, colours },
  };
  const behind: ScenePicture = {
    id: ids.art("channel", slug),
    role: "channel",
    alt: name,
    variants: variantsOf("channel"),
    scene,
    seed: slug,
    channel: { slug, colours },
  };
  return [logo, behind];
}

/**
 * Sorts in place, which is harmless as both callers pass a new array. Comparing with < doesn't
 * depend on the machine's locale, so the order is the same everywhere.
 */
const inOrder = <T extends ArtJob>(pictures: T[]) =>
  pictures.sort((one, other) => (one.id < other.id ? -1 : 1));

/** The pictures of the built-in release, in the order in which it lists them. */
export const builtInPictures = (): ArtJob[] =>
  inOrder([
    ...TITLES.flatMap((title) => titlePictures(title, variantsOf)),
    ...TITLES.flatMap((title) => (title.kind === "series" ? episodeStills(title) : [])),
    ...CHANNELS.flatMap(channelPictures),
    ...GENRE_IDS.map(
      (id): ScenePicture => ({
        id: ids.art("genre", id),
        role: "genre",
        alt: GENRES[id],
        variants: variantsOf("genre"),
        scene: GENRE_SCENES[id],
        seed: id,
      }),
    ),
  ]);

/** What the next release brings: more titles, and every title's lettering as a picture of its own. */
export const nextPictures = (): ArtJob[] =>
  inOrder([
    ...MORE_FILMS.flatMap((title) => titlePictures(title, shownVariantsOf)),
    ...[...TITLES, ...MORE_FILMS].flatMap(titleLogos),
  ]);
