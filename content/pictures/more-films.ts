/*
 * Describes the key art of the films that the next release adds: for each slug a scene, a style of
 * lettering, a colour and sometimes an outline. Small helpers build the scenes that recur, and a
 * scene that needs other settings is written out in full. The picture plan merges this table with
 * that of the built-in titles, draws the scene for a film's posters and heroes, and hands the
 * remaining fields to the lettering. The order of the entries has no effect, since the plan sorts
 * its pictures by id.
 */
import type { Actor, Role } from "../art/cast";
import type { PaletteName } from "../art/palettes";
import type { Scene } from "../art/scene";
import type { KeyArt } from "./titles";

/**
 * Places one actor. The offsets default to zero, and more is spread last, so it can add a field or
 * replace one. To mirror an actor the offsets before it must be given too, as in one("seatedMan",
 * 290, 150, 0, { mirrored: true }).
 */
const one = (role: Role, size: number, dx = 0, dy = 0, more: Partial<Actor> = {}): Actor => ({
  role,
  size,
  dx,
  dy,
  ...more,
});
/**
 * One object shared by many scenes, as MOON is, so code that draws a scene mustn't change it.
 */
const SUN = { dx: 130, up: 170, radius: 70 };
/**
 * Goes into the same sun field as SUN, so a scene has one or the other. The moon flag tells them
 * apart.
 */
const MOON = { dx: -130, up: 320, radius: 74, moon: true };

/**
 * The worlds that at may build from a palette and a cast alone. Sea, desert, hills and city are
 * left out, so at("sea", ...) doesn't compile; their helpers below set more. A room with a radio
 * still has to be written out, as for "six-hours".
 */
type Plain =
  | "arches"
  | "corridor"
  | "creek"
  | "dome"
  | "house"
  | "office"
  | "pitch"
  | "room"
  | "shaft"
  | "souk"
  | "vault";
/**
 * With no actors the cast is an empty list, as in at("house", "gold").
 */
const at = (world: Plain, palette: PaletteName, ...cast: Actor[]): Scene => ({ world, palette, cast });
/**
 * Open desert by day. A road, dust or another sun isn't offered here, which is why "zero-shade"
 * and "nine-winds" spell out their deserts.
 */
const dunes = (palette: PaletteName, ...cast: Actor[]): Scene => ({
  world: "desert",
  palette,
  sun: SUN,
  cast,
});
/**
 * Desert with mountains, under the moon whatever the palette: "wadi-run" is in ember and still
 * gets MOON.
 */
const peaks = (palette: PaletteName, ...cast: Actor[]): Scene => ({
  world: "desert",
  palette,
  mountains: true,
  sun: MOON,
  cast,
});
/**
 * The coast follows from the swell: waves("dawn", 0, ...) shows it, and waves("night", 0.4, ...)
 * doesn't. A calm sea without a coast can't be made with this helper.
 */
const waves = (palette: PaletteName, swell: number, ...cast: Actor[]): Scene => ({
  world: "sea",
  palette,
  swell,
  coast: swell === 0,
  sun: SUN,
  cast,
});
const wet = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "rain", palette, cast });
/**
 * The big disc is fixed in place and size. "moon-next-door" wants it at dx 0 with a radius of 200,
 * so it writes its own hills.
 */
const tale = (palette: PaletteName, ...cast: Actor[]): Scene => ({
  world: "hills",
  palette,
  big: { dx: 90, up: 270, radius: 120 },
  cast,
});
const reef = (palette: PaletteName, ...cast: Actor[]): Scene => ({ world: "deep", palette, cast });
/**
 * Sets the landmark and the haze together. A scene with only one of them is written out:
 * "low-fuel" has the haze alone, "iron-palms" the landmark alone.
 */
const towers = (palette: PaletteName, ...cast: Actor[]): Scene => ({
  world: "city",
  palette,
  landmark: true,
  front: "haze",
  cast,
});
/**
 * Holds a second, complete scene inside the profile, so any other helper can supply it:
 * "drew-the-coast" puts waves with a dhow inside a mirrored woman's profile. The size is fixed at
 * 680, so "moonlight-tailor", at 690, doesn't use this helper.
 */
const face = (
  palette: PaletteName,
  who: "manProfile" | "womanProfile",
  inside: Scene,
  mirrored = false,
): Scene => ({
  world: "portrait",
  palette,
  who,
  inside,
  size: 680,
  mirrored,
});

/**
 * Leaves the outline key out altogether where none is given, instead of setting it to undefined.
 * The plan spreads these fields into the lettering, so the key is absent there too.
 */
const look = (hand: KeyArt["hand"], colour: string, scene: Scene, outline?: string): KeyArt => ({
  scene,
  hand,
  colour,
  ...(outline && { outline }),
});

/**
 * Names and values are matched by position, so a new colour must go to the same place in both
 * lists.
 */
const [CREAM, ICE, SAND, WHITE] = ["#fff1d6", "#dcefff", "#ffdcae", "#ffffff"];

/**
 * Keys are the slugs of the films. A misspelt one compiles, and planning the pictures then throws
 * for the film that finds no entry. Each "playful" entry has an outline, as do three of the
 * "comic" ones; the others have none.
 */
export const MORE_KEY_ART: Readonly<Record<string, KeyArt>> = {
  "salt-in-the-tea": look(
    "comic",
    CREAM,
    at("room", "rose", one("teaGlass", 190, -90), one("teaGlass", 190, 90)),
  ),
  "harbour-nine": look("bold", ICE, towers("steel", one("standing", 330, 0, 40))),
  "kite-season": look(
    "playful",
    WHITE,
    tale("noon", one("noora", 250, -70), one("hamdoon", 230, 90)),
    "#2b6ea3",
  ),
  "drew-the-coast": look(
    "romance",
    CREAM,
    face("rose", "womanProfile", waves("dawn", 0, one("dhow", 190, -20)), true),
  ),
  "zero-shade": look("bold", CREAM, {
    world: "desert",
    palette: "sunny",
    road: true,
    sun: { dx: 0, up: 150, radius: 150 },
    cast: [one("standing", 270, -90), one("standing", 250, 70)],
  }),
  "the-wedding-band": look("comic", "#ffe9a8", at("house", "violet")),
  "under-the-ghaf": look("drama", CREAM, dunes("dawn", one("leaningPalm", 430, -30), one("man", 160, 150))),
  "moon-next-door": look("future", ICE, {
    world: "hills",
    palette: "night",
    big: { dx: 0, up: 260, radius: 200 },
    cast: [one("hamdoon", 230, 0)],
  }),
  "a-key-for-khadija": look("drama", SAND, {
    world: "desert",
    palette: "gold",
    road: true,
    mountains: true,
    sun: SUN,
    cast: [one("woman", 300, 0)],
  }),
  "blackout-league": look(
    "bold",
    "#d9f7c8",
    at("pitch", "night", one("standing", 290, -70), one("football", 60, 60)),
  ),
  "the-perfumer": look("epic", "#f6cdea", at("souk", "violet", one("man", 330, 0))),
  "sand-symphony": look("calm", CREAM, dunes("rose", one("standing", 120, -30), one("oryx", 150, 130))),
  "mister-falafel": look("comic", WHITE, at("souk", "sunny", one("man", 300, 0)), "#a33a2a"),
  "the-last-operator": look("typed", "#eaf5d4", at("corridor", "mint", one("stillWoman", 330, 0))),
  "wadi-run": look("bold", SAND, peaks("ember", one("standing", 230, -80), one("walkingMan", 230, 80))),
  "the-whispering-fort": look("drama", "#e6d3ff", at("arches", "violet", one("man", 290, 0))),
  "little-lighthouse": look(
    "playful",
    "#fff3b0",
    {
      world: "sea",
      palette: "violet",
      beam: true,
      sun: MOON,
      cast: [one("lighthouse", 440, 0, -60), one("islet", 84, 0, 4)],
    },
    "#371564",
  ),
  departures: look(
    "romance",
    CREAM,
    towers("dawn", one("stillWoman", 320, -64, 40), one("man", 340, 64, 40)),
  ),
  "copper-and-rain": look("drama", SAND, wet("ember", one("umbrella", 370, 0, -40), one("man", 330, 0))),
  receipts: look("comic", ICE, at("vault", "steel", one("standing", 330, -90), one("stillWoman", 310, 90))),
  "orbit-of-dates": look("future", "#ffe7bd", at("dome", "dusk", one("leaningPalm", 200, -60, 20))),
  "night-bus": look("typed", ICE, {
    world: "desert",
    palette: "night",
    road: true,
    sun: MOON,
    cast: [one("fullCar", 230)],
  }),
  "oud-for-two": look("romance", "#ffdfe9", wet("rose", one("stillWoman", 320, -70), one("man", 340, 70))),
  "dugong-days": look(
    "calm",
    ICE,
    reef("mint", one("diver", 260, -140, 30), one("lanternFish", 150, 120, -40)),
  ),
  "nine-winds": look("epic", "#ffe1b8", {
    world: "desert",
    palette: "dusk",
    dust: 0.5,
    sun: SUN,
    cast: [one("woman", 340, 0)],
  }),
  "paper-detectives": look(
    "playful",
    WHITE,
    at("office", "sunny", one("hamdoon", 170, -80, -74), one("noora", 180, 80, -74)),
    "#9c3b32",
  ),
  "six-hours": look("bold", "#ffd3c4", { world: "room", palette: "ember", radio: true }),
  "grandmother-wins": look("comic", CREAM, at("house", "gold")),
  "water-turned": look("drama", "#ffc9b8", waves("ember", 0, one("dhow", 260, 0))),
  "the-apprentice-star": look("playful", "#fff0a8", tale("night", one("mira", 260, 0, -90)), "#152a5c"),
  "low-fuel": look("bold", "#ffe0f2", {
    world: "city",
    palette: "violet",
    front: "haze",
    cast: [one("standing", 340, 0, 50)],
  }),
  "date-heist": look(
    "comic",
    WHITE,
    tale("sunny", one("palm", 440, -70), one("palm", 380, 110), one("hamdoon", 170, 20)),
    "#a8402f",
  ),
  "blue-door": look("drama", ICE, at("arches", "pearl", one("woman", 290, 0))),
  "reef-bus-stop": look(
    "calm",
    "#d6fff4",
    reef("neon", one("lanternFish", 170, 90, -60), one("diver", 230, -120, 20)),
  ),
  "the-mirror-maker": look(
    "epic",
    "#efe3ff",
    face("violet", "manProfile", at("arches", "dusk", one("man", 160))),
  ),
  "rooftop-cinema": look(
    "romance",
    "#ffe2cf",
    towers("dusk", one("man", 300, -60, 40), one("stillWoman", 285, 50, 40)),
  ),
  "tapping-below": look("bold", "#ffd9b0", at("shaft", "ember", one("standing", 260, 0, 110))),
  "goodbye-camel": look("playful", WHITE, at("room", "rose", one("camel", 380, -20)), "#8b4a6c"),
  "first-ring": look(
    "drama",
    "#fff0c8",
    face("gold", "womanProfile", at("souk", "ember", one("stillWoman", 170))),
  ),
  "cloud-on-string": look("playful", WHITE, tale("rose", one("hamdoon", 260, 0)), "#7d4a78"),
  "night-fishers": look("epic", ICE, waves("night", 0.4, one("dhow", 330, 0))),
  "uncoded-door": look("future", "#c8fff6", at("corridor", "neon", one("standing", 300, 0))),
  "a-table-for-enemies": look(
    "comic",
    CREAM,
    at(
      "room",
      "mint",
      one("seatedMan", 290, -150),
      one("seatedMan", 290, 150, 0, { mirrored: true }),
      one("teaGlass", 90),
    ),
  ),
  "lot-seventeen": look("typed", ICE, at("vault", "night", one("stillWoman", 330, 0))),
  "monsoon-mail": look("romance", "#f1ffd6", wet("mint", one("umbrella", 380, 0, -46), one("woman", 330, 0))),
  "tower-of-pigeons": look(
    "epic",
    CREAM,
    at("creek", "dawn", one("falcon", 150, 40, -290), one("abra", 180, -60)),
  ),
  "eleven-cousins": look(
    "comic",
    WHITE,
    at("pitch", "sunny", one("hamdoon", 250, -110), one("football", 60, 0), one("noora", 250, 110)),
    "#2c6b42",
  ),
  "iron-palms": look("bold", SAND, {
    world: "city",
    palette: "gold",
    landmark: true,
    cast: [one("abra", 150, -60)],
  }),
  "a-door-in-the-dune": look("future", "#d8f4ff", peaks("neon", one("standing", 250, 0))),
  "moonlight-tailor": look("romance", "#e6ecff", {
    world: "portrait",
    palette: "night",
    who: "womanProfile",
    size: 690,
    inside: { world: "city", palette: "violet" },
  }),
};
