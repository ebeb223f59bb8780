import type { Scene } from "../art/scene";
import type { GenreId } from "../catalogue/records";

/** Behind the name of every genre. */
export const GENRE_SCENES: Readonly<Record<GenreId, Scene>> = {
  action: { world: "shaft", palette: "ember", cast: [{ role: "standing", size: 360, dy: 140 }] },
  adventure: {
    world: "desert",
    palette: "gold",
    mountains: true,
    sun: { dx: -60, up: 130, radius: 80 },
    cast: [
      { role: "camel", size: 220 },
      { role: "walkingMan", size: 190, dx: 140 },
    ],
  },
  animation: {
    world: "hills",
    palette: "sunny",
    big: { dx: 40, up: 250, radius: 110 },
    cast: [
      { role: "noora", size: 250 },
      { role: "moonGoat", size: 190, dx: 190, mirrored: true },
    ],
  },
  comedy: {
    world: "office",
    palette: "sunny",
    cast: [{ role: "man", size: 150, dy: -74 }],
  },
  crime: { world: "creek", palette: "night", cast: [{ role: "abra", size: 230, dx: 20 }] },
  documentary: { world: "desert", palette: "dawn", cast: [{ role: "oryx", size: 270 }] },
  drama: {
    world: "portrait",
    palette: "dusk",
    who: "womanProfile",
    size: 700,
    inside: { world: "city", palette: "violet" },
  },
  family: {
    world: "house",
    palette: "rose",
  },
  fantasy: { world: "arches", palette: "violet", cast: [{ role: "girl", size: 270 }] },
  romance: {
    world: "rain",
    palette: "rose",
    cast: [
      { role: "umbrella", size: 400, dy: -50 },
      { role: "stillWoman", size: 340, dx: -44 },
      { role: "man", size: 360, dx: 50 },
    ],
  },
  "sci-fi": { world: "dome", palette: "violet" },
  thriller: { world: "corridor", palette: "ember", cast: [{ role: "standing", size: 330 }] },
};
