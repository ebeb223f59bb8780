/*
 * Describes one scene for each episode of the series. The picture plan finds a scene purely by
 * position: the slug, then the season, then the episode, both counted from zero. A scene inserted
 * or moved within a season therefore changes the picture of every episode that it shifts. An
 * episode without a scene stops the planning with an error, while a scene beyond the last episode
 * is never looked at. The helpers cover the plain scenes, and those with a lamp, a coast, a moon
 * or other extras are written out in place.
 */
import type { Actor, Role } from "../art/cast";
import type { PaletteName } from "../art/palettes";
import type { Scene } from "../art/scene";

/**
 * Places one actor, with offsets of zero unless they are given. The last argument is spread over
 * the rest and carries the less common fields: one("dhow", 170, 190, -16, { depth: 0.35 }) adds a
 * depth, and { mirrored: true } turns an actor round. Both offsets have to be written before it,
 * even where they are zero.
 */
const one = (role: Role, size: number, dx = 0, dy = 0, more: Partial<Actor> = {}): Actor => ({
  role,
  size,
  dx,
  dy,
  ...more,
});

/**
 * Every scene from afloat and dunes shares this one object, so a change here alters all of them,
 * and code that draws a scene mustn't write to it. Its numbers are the stills' own and differ from
 * those of the SUN used for the films' key art.
 */
const SUN = { dx: 170, up: 130, radius: 56 };
/**
 * None of the helpers uses it. A night scene names it in its own sun field, where the moon flag
 * marks it as a moon.
 */
const MOON = { dx: -240, up: 330, radius: 60, moon: true };

/**
 * Sets nothing but the world, the palette and the cast. The result is an ordinary scene, so it can
 * also stand inside another: the sixth episode in the second season of "pearl-ledger" puts one in
 * a portrait.
 */
const ashore = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "creek", palette, cast });
/**
 * The swell comes before the actors because the cast takes all the remaining arguments. No coast
 * is set, even at a swell of 0, so the two episodes of "pearl-ledger" that show one write their
 * sea out in full.
 */
const afloat = (palette: PaletteName, swell: number, ...cast: Actor[]): Scene => ({
  world: "sea",
  palette,
  swell,
  cast,
  sun: SUN,
});
/**
 * Always takes SUN. Desert scenes with a moon, mountains or trails are written out instead, as is
 * the last one of "four-degrees", which has no sun at all.
 */
const dunes = (palette: PaletteName, ...cast: Actor[]): Scene => ({
  world: "desert",
  palette,
  cast,
  sun: SUN,
});
/**
 * A corridor has no sky to set, so the palette and the actors make up the whole difference between
 * one hall and another. "quiet-ward" goes from mint to steel this way in its first two episodes.
 */
const hall = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "corridor", palette, cast });
/**
 * Actors keep the order in which they are passed. "majlis-of-thieves" seats two men at -180 and
 * 170, the second mirrored, and then adds the tea glass at 0 between them.
 */
const indoors = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "room", palette, cast });
/**
 * Hills without the big disc. The first two episodes of "moon-goat" need one, each with its own
 * place and radius and the first of them bitten, so they are written out; the third has none and
 * uses this helper.
 */
const meadow = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "hills", palette, cast });

/** A frame of every episode, by the slug of the series, season by season. */
export const STILLS: Readonly<Record<string, readonly (readonly Scene[])[]>> = {
  "pearl-ledger": [
    [
      afloat("dawn", 0, one("dhow", 260, -150), one("dhow", 170, 190, -16, { depth: 0.35 })),
      ashore("pearl", one("abra", 170, -90), one("abra", 120, 210, -34, { depth: 0.2 })),
      {
        world: "deep",
        palette: "pearl",
        lamp: { dx: -160, up: 40 },
        cast: [one("diver", 360, 40, 80)],
      },
      indoors("gold", one("womanProfile", 330, -10, 60), one("lantern", 170, 250)),
      {
        world: "souk",
        palette: "ember",
        cast: [one("man", 280, -70, 30), one("man", 250, 70, 10, { mirrored: true })],
      },
      afloat("gold", 0.5, one("dhow", 400, 30)),
      { world: "deep", palette: "neon", cast: [one("diver", 250, -190, 20), one("dhow", 260, 150, 150)] },
      { world: "arches", palette: "gold", cast: [one("woman", 320, 10, 30)] },
    ],
    [
      {
        world: "sea",
        palette: "dusk",
        coast: true,
        sun: MOON,
        cast: [one("dhow", 220, 120, -8, { depth: 0.1 })],
      },
      dunes("dawn", one("standing", 210, -90), one("standing", 190, 60, -6), one("camel", 200, 230)),
      { world: "house", palette: "rose" },
      {
        world: "sea",
        palette: "dawn",
        coast: true,
        cast: [one("man", 230, -60, 70), one("stillWoman", 215, 40, 66)],
      },
      hall("gold", one("man", 330, 60, 10), one("standing", 300, -80)),
      {
        world: "portrait",
        palette: "ember",
        who: "womanProfile",
        size: 700,
        inside: ashore("ember", one("abra", 130)),
      },
      { world: "deep", palette: "storm", lamp: { dx: 110, up: 30 }, cast: [one("diver", 400, -60, 110)] },
      afloat("pearl", 0, one("dhow", 330, 40)),
    ],
  ],
  "quiet-ward": [
    [
      hall("mint", one("stillWoman", 330, -60, 14)),
      hall("steel", one("seatedMan", 260, 30, 20)),
      { world: "shaft", palette: "ember", cast: [one("standing", 330, 0, 150)] },
    ],
  ],
  "seven-wells": [
    [
      dunes("dawn", one("camel", 240, 40), one("walkingMan", 210, 190), one("woman", 200, -150)),
      dunes("ember", one("walkingMan", 230, -30), one("camel", 230, -230)),
      {
        world: "desert",
        palette: "night",
        mountains: true,
        sun: MOON,
        cast: [one("camel", 230, 70), one("man", 210, -80)],
      },
    ],
  ],
  "majlis-of-thieves": [
    [
      indoors(
        "gold",
        one("seatedMan", 300, -180),
        one("seatedMan", 290, 170, 0, { mirrored: true }),
        one("teaGlass", 80, 0),
      ),
      { world: "vault", palette: "steel", cast: [one("man", 320, 130)] },
      { world: "creek", palette: "night", cast: [one("abra", 230)] },
    ],
  ],
  "cardamom-house": [
    [
      indoors("mint", one("teaGlass", 170, -120), one("teaGlass", 170, 0), one("teaGlass", 170, 120)),
      { world: "house", palette: "dusk" },
      indoors("sunny", one("stillWoman", 380, -170, 90), one("woman", 370, 120, 90, { mirrored: true })),
    ],
  ],
  "dune-signal": [
    [
      { world: "desert", palette: "neon", trails: true, cast: [one("dish", 420, 40)] },
      {
        world: "portrait",
        palette: "night",
        who: "womanProfile",
        size: 700,
        inside: { world: "desert", palette: "violet", trails: true, cast: [one("dish", 160)] },
      },
      {
        world: "desert",
        palette: "dusk",
        sun: MOON,
        cast: [one("dish", 260, 220, -10, { depth: 0.2 }), one("standing", 220, -110)],
      },
    ],
  ],
  "tin-whale": [
    [
      meadow("noon", one("palm", 330, 130), one("noora", 230, -60)),
      {
        world: "sea",
        palette: "rose",
        swell: 0.35,
        near: 0.2,
        cast: [one("tinWhale", 220), one("noora", 130, 70, -206)],
      },
      {
        world: "deep",
        palette: "neon",
        lamp: { dx: 240, up: 130 },
        cast: [one("tinWhale", 240, -90, 40), one("noora", 150, 200, 50)],
      },
    ],
  ],
  "moon-goat": [
    [
      {
        world: "hills",
        palette: "violet",
        big: { dx: 40, up: 250, radius: 170, bitten: true },
        cast: [one("moonGoat", 250, 0)],
      },
      {
        world: "hills",
        palette: "night",
        big: { dx: 210, up: 270, radius: 90 },
        cast: [one("hamdoon", 230, -100), one("moonGoat", 190, 100)],
      },
      meadow("sunny", one("moonGoat", 280, -60), one("hamdoon", 230, 200)),
    ],
  ],
  "under-one-rain": [
    [
      {
        world: "rain",
        palette: "night",
        cast: [one("umbrella", 380, -20, -40), one("stillWoman", 340, -20)],
      },
      {
        world: "rain",
        palette: "violet",
        cast: [one("man", 350, -130), one("umbrella", 380, 110, -50), one("woman", 330, 110)],
      },
      {
        world: "city",
        palette: "rose",
        front: "haze",
        cast: [one("stillWoman", 320, 60, 30), one("man", 340, -70, 30)],
      },
    ],
  ],
  "four-degrees": [
    [
      { world: "desert", palette: "night", sun: MOON, cast: [one("fox", 280, 50)] },
      {
        world: "desert",
        palette: "violet",
        sun: MOON,
        cast: [one("fox", 130, -210), one("perchedFalcon", 150, 150)],
      },
      {
        world: "desert",
        palette: "dawn",
        cast: [one("oryx", 230, -130), one("oryx", 210, 60), one("oryx", 110, 170)],
      },
    ],
  ],
  "clockwork-souk": [
    [
      { world: "souk", palette: "violet", cast: [one("zayna", 320)] },
      { world: "souk", palette: "gold", cast: [one("hamdoon", 260, -120), one("zayna", 280, 70)] },
      { world: "vault", palette: "ember", cast: [one("zayna", 320)] },
    ],
  ],
};
