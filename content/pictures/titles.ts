import type { Lettering } from "../art/lettering";
import type { Scene } from "../art/scene";

export interface KeyArt {
  scene: Scene;
  hand: Lettering["hand"];
  colour: string;
  outline?: string;
}

/** The key art of every title, by slug. */
export const KEY_ART: Readonly<Record<string, KeyArt>> = {
  "pearl-ledger": {
    scene: {
      world: "portrait",
      palette: "pearl",
      who: "womanProfile",
      size: 690,
      inside: {
        world: "sea",
        palette: "pearl",
        cast: [{ role: "dhow", size: 210, dx: -40 }],
        sun: { dx: 10, up: 170, radius: 96, moon: true },
      },
    },
    hand: "epic",
    colour: "#f3e3bd",
  },
  "quiet-ward": {
    scene: {
      world: "corridor",
      palette: "mint",
      cast: [
        { role: "standing", size: 300, dx: 8 },
        { role: "stillWoman", size: 170, dx: -74, dy: -66, depth: 0.25 },
      ],
    },
    hand: "calm",
    colour: "#eaf7df",
  },
  "seven-wells": {
    scene: {
      world: "desert",
      palette: "ember",
      sun: { dx: 30, up: 120, radius: 150 },
      dust: 0.25,
      cast: [
        { role: "camel", size: 190, dx: -40 },
        { role: "walkingMan", size: 170, dx: 90 },
        { role: "woman", size: 160, dx: -190 },
      ],
    },
    hand: "epic",
    colour: "#ffd9a0",
  },
  "majlis-of-thieves": {
    scene: {
      world: "vault",
      palette: "gold",
      cast: [
        { role: "seatedMan", size: 205, dx: -262 },
        { role: "seatedMan", size: 215, dx: -136 },
        { role: "seatedMan", size: 190, dx: 0 },
        { role: "seatedMan", size: 215, dx: 136, mirrored: true },
        { role: "seatedMan", size: 205, dx: 262, mirrored: true },
      ],
    },
    hand: "comic",
    colour: "#ffe2a6",
  },
  "cardamom-house": {
    scene: {
      world: "house",
      palette: "mint",
    },
    hand: "drama",
    colour: "#fff2c4",
  },
  "dune-signal": {
    scene: {
      world: "desert",
      palette: "night",
      trails: true,
      cast: [
        { role: "dish", size: 330, dx: 0 },
        { role: "standing", size: 84, dx: -170, dy: 16 },
      ],
    },
    hand: "future",
    colour: "#cfeaff",
  },
  "tin-whale": {
    scene: {
      world: "sea",
      palette: "noon",
      swell: 0.45,
      cast: [
        { role: "tinWhale", size: 248, dx: -14 },
        { role: "noora", size: 146, dx: 80, dy: -232 },
      ],
      near: 0.24,
    },
    hand: "playful",
    colour: "#fff3b0",
    outline: "#0f4a6b",
  },
  "moon-goat": {
    scene: {
      world: "hills",
      palette: "violet",
      big: { dx: 96, up: 270, radius: 190, bitten: true },
      cast: [
        { role: "leaningPalm", size: 460, dx: -130 },
        { role: "moonGoat", size: 130, dx: -20, dy: -334 },
        { role: "hamdoon", size: 170, dx: -248 },
      ],
    },
    hand: "playful",
    colour: "#ffe9a0",
    outline: "#3a1466",
  },
  "under-one-rain": {
    scene: {
      world: "rain",
      palette: "dusk",
      cast: [
        { role: "umbrella", size: 330, dx: -84, dy: -36 },
        { role: "stillWoman", size: 290, dx: -84 },
        { role: "umbrella", size: 340, dx: 100, dy: -46 },
        { role: "man", size: 310, dx: 100 },
      ],
    },
    hand: "romance",
    colour: "#ffe0d2",
  },
  "four-degrees": {
    scene: {
      world: "desert",
      palette: "night",
      sun: { dx: 130, up: 300, radius: 62, moon: true },
      cast: [{ role: "fox", size: 210, dx: 10 }],
    },
    hand: "calm",
    colour: "#dff0fb",
  },
  "clockwork-souk": {
    scene: { world: "souk", palette: "ember", cast: [{ role: "zayna", size: 270 }] },
    hand: "playful",
    colour: "#ffe1a1",
    outline: "#4d1a1f",
  },
  "last-dhow": {
    scene: {
      world: "sea",
      palette: "storm",
      swell: 0.85,
      sun: { dx: 150, up: 210, radius: 48, rays: 0.35 },
      cast: [{ role: "dhow", size: 430 }],
      near: 0.12,
    },
    hand: "epic",
    colour: "#f2ecd2",
  },
  "ninety-floors": {
    scene: { world: "shaft", palette: "neon", cast: [{ role: "standing", size: 300, dy: 130 }] },
    hand: "bold",
    colour: "#d8fffa",
  },
  lighthouse: {
    scene: {
      world: "sea",
      palette: "rose",
      coast: true,
      beam: true,
      cast: [
        { role: "lighthouse", size: 420, dx: 40, dy: -66 },
        { role: "islet", size: 84, dx: 20, dy: 4 },
        { role: "woman", size: 104, dx: -84, dy: -48 },
      ],
    },
    hand: "romance",
    colour: "#fff4e6",
  },
  "falconers-debt": {
    scene: {
      world: "portrait",
      palette: "gold",
      who: "manProfile",
      size: 680,
      inside: {
        world: "desert",
        palette: "ember",
        mountains: true,
        sun: { dx: 60, up: 130, radius: 70 },
        cast: [{ role: "falcon", size: 130, dx: -20, dy: -170 }],
      },
    },
    hand: "bold",
    colour: "#ffe0b0",
  },
  "glass-oasis": {
    scene: { world: "dome", palette: "neon", cast: [{ role: "standing", size: 118, dx: -30 }] },
    hand: "future",
    colour: "#dffcff",
  },
  "minister-of-nothing": {
    scene: { world: "office", palette: "sunny", cast: [{ role: "man", size: 150, dy: -74 }] },
    hand: "comic",
    colour: "#fff8dc",
  },
  "thirteenth-courtyard": {
    scene: { world: "arches", palette: "ember", cast: [{ role: "stillWoman", size: 250, dy: -56 }] },
    hand: "drama",
    colour: "#ffd7b0",
  },
  "smoke-over-creek": {
    scene: { world: "creek", palette: "ember", smoke: true, cast: [{ role: "abra", size: 190, dx: -40 }] },
    hand: "typed",
    colour: "#ffe3bd",
  },
  shamal: {
    scene: {
      world: "desert",
      palette: "noon",
      dust: 0.4,
      sun: { dx: -220, up: 360, radius: 50 },
      cast: [
        { role: "sandYacht", size: 360 },
        { role: "hamdoon", size: 104, dx: 40, dy: -86 },
      ],
    },
    hand: "playful",
    colour: "#fff6d0",
    outline: "#a8452f",
  },
  "lantern-fish": {
    scene: {
      world: "deep",
      palette: "neon",
      cast: [
        { role: "lanternFish", size: 190, dx: 90, dy: -70, mirrored: true },
        { role: "mira", size: 250, dx: -170, dy: 50 },
      ],
    },
    hand: "playful",
    colour: "#fff4b8",
    outline: "#063a55",
  },
  offside: {
    scene: {
      world: "pitch",
      palette: "rose",
      cast: [
        { role: "man", size: 320, dx: -90 },
        { role: "football", size: 46, dx: 10, dy: 8 },
        { role: "woman", size: 310, dx: 110, mirrored: true },
      ],
    },
    hand: "comic",
    colour: "#fff6ea",
  },
  "eleven-minutes": {
    scene: {
      world: "rain",
      palette: "night",
      heavy: 2,
      village: true,
      cast: [{ role: "child", size: 170, dy: -70 }],
    },
    hand: "calm",
    colour: "#dcecf8",
  },
  "tea-radio": {
    scene: { world: "room", palette: "gold", radio: true, cast: [{ role: "teaGlass", size: 170, dx: 200 }] },
    hand: "typed",
    colour: "#ffe9c6",
  },
  "paper-camels": {
    scene: {
      world: "room",
      palette: "sunny",
      cast: [
        { role: "paperCamel", size: 260, dx: -60 },
        { role: "paperCamel", size: 170, dx: -300 },
        { role: "paperCamel", size: 110, dx: 170 },
      ],
    },
    hand: "playful",
    colour: "#fffbe6",
    outline: "#b8452f",
  },
  "one-more": {
    scene: {
      world: "desert",
      palette: "sunny",
      road: true,
      sun: { dx: 220, up: 260, radius: 90 },
      cast: [{ role: "fullCar", size: 250 }],
    },
    hand: "comic",
    colour: "#fff9dd",
  },
};
