/*
 * Defines the edition that comes after the built-in one, with more films and its own home layout.
 * The home function returns the rows for a device and a set of personal sections, and the shared
 * screen builder calls on it to make the edition's screens. The version is counted from the
 * built-in edition, so it stays one ahead when that changes.
 */
import type { PersonalSection, ScreenSectionRecord } from "vyx-common/models/content";
import { CHANNELS, GENRES_AR_ORDER, SHORTS, TITLES, text } from "./catalogue";
import { MORE_FILMS } from "./catalogue/more-films";
import { GENRE_IDS } from "./catalogue/records";
import { ids } from "./ids";
import { seeded, shuffled } from "./random";
import { BUILT_IN, type Edition } from "./release";
import * as shelf from "./screens";

/**
 * Genre rows keep this order, so matches from TITLES come before those from MORE_FILMS. A title
 * with several genres can appear in more than one row.
 */
const titles = [...TITLES, ...MORE_FILMS];
const LONG_RAIL = 60;
const FEATURED = ["pearl-ledger", "lantern-fish", "nine-winds", "falconers-debt", "dune-signal"];
const TALL = ["tin-whale", "kite-season", "moon-goat", "little-lighthouse", "the-apprentice-star", "shamal"];

/**
 * Joins the home only when other personal sections are passed in.
 */
const because: PersonalSection = {
  id: ids.section("because"),
  type: "because",
  title: text("Because you watched", "لأنك شاهدت"),
  personal: true,
  row: "because",
};

/** The first titles of a genre, in an order of its own. */
const ofGenre = (...genres: string[]) =>
  titles.filter((title) => title.genres.some((genre) => genres.includes(genre))).map(({ slug }) => slug);

const home: Parameters<typeof shelf.screens>[0] = (device, personal) => {
  const onAir = CHANNELS.map(({ slug }) => slug);
  // The fixed seed gives the same order on each call, so devices and builds agree. Shuffling
  // before the cut lets titles from the end of the list in among the 60.
  const everything = shuffled(titles, seeded("everything")).slice(0, LONG_RAIL);
  // Rows appear in the order of this array. The posters helper is given slugs, while the general
  // section helper is given ids, which is why slugs go through shelf.titles, shelf.channels or
  // ids.short first.
  const sections: ScreenSectionRecord[] = [
    shelf.hero("next-hero", FEATURED, device, { logos: true }),
    shelf.section("home-genres", "chips", text("Genres", "التصنيفات"), "genre", GENRE_IDS, {
      itemsAr: GENRES_AR_ORDER,
    }),
    ...personal,
    shelf.section("top-ten", "top10", text("Top 10", "الأكثر مشاهدة"), "title", shelf.titles(shelf.TOP_TEN), {
      ranks: shelf.TOP_TEN.map((_, at) => at + 1),
    }),
    shelf.posters(
      "everything",
      text("The whole shelf", "الرفّ كلّه"),
      everything.map(({ slug }) => slug),
    ),
    shelf.onNow("home-on-now", onAir.slice(0, 6)),
    ...(personal.length > 0 ? [because] : []),
    shelf.section(
      "thrillers",
      "rail",
      text("Lights off", "أطفئ الأنوار"),
      "title",
      shelf.titles(ofGenre("thriller")),
      {
        size: "landscape-240",
      },
    ),
    shelf.section(
      "shorts",
      "shorts",
      text("In a minute", "في دقيقة"),
      "short",
      SHORTS.map(({ slug }) => ids.short(slug)),
    ),
    shelf.posters("laugh", text("Laugh out loud", "اضحك من قلبك"), ofGenre("comedy")),
    shelf.section("youngest", "rail", text("For the little ones", "للصغار"), "title", shelf.titles(TALL), {
      size: "square",
    }),
    shelf.section(
      "home-channels",
      "channels",
      text("All channels", "كل القنوات"),
      "channel",
      shelf.channels(onAir),
    ),
    shelf.posters("real-life", text("True stories", "من الواقع"), ofGenre("documentary")),
  ];
  return sections;
};

/** What follows the built-in release: a larger shelf, and a home with every kind of row. */
export const NEXT: Edition = {
  version: BUILT_IN.version + 1,
  titles,
  screens: shelf.screens(home),
  logos: true,
};
