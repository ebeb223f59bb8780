import { paint, write } from "./easel";
import { PICTURE } from "./encode";

const { width, height } = PICTURE;

export interface AdFilm {
  sec: number;
  brand: string;
  claim: string;
  ground: string;
  ink: string;
  pingHertz: number;
}

/** Ads for things that nobody sells, each of which is known by its colour from across the room. */
export const AD_FILMS = {
  "qamar-coffee": {
    sec: 12,
    brand: "Qamar Coffee",
    claim: "The night is young.",
    ground: "#e8a13a",
    ink: "#2b1608",
    pingHertz: 520,
  },
  "nakheel-bicycles": {
    sec: 10,
    brand: "Nakheel Bicycles",
    claim: "Two wheels. No queue.",
    ground: "#1f7a5c",
    ink: "#f4f1e8",
    pingHertz: 620,
  },
  "sidra-soap": {
    sec: 8,
    brand: "Sidra Soap",
    claim: "Clean as a Friday morning.",
    ground: "#d7e9f7",
    ink: "#1c3f66",
    pingHertz: 720,
  },
} satisfies Record<string, AdFilm>;

/** An ad with a line that runs out as it ends. */
export const adPicture = ({ brand, claim, ground, ink }: AdFilm, shareLeft = 1): Buffer =>
  paint((brush) => {
    brush.fillStyle = ground;
    brush.fillRect(0, 0, width, height);
    write(brush, brand, { x: 120, y: 340, size: 96, colour: ink });
    write(brush, claim, { x: 120, y: 420, size: 44, colour: ink });
    brush.fillStyle = ink;
    brush.fillRect(120, 470, (width - 240) * shareLeft, 8);
  });

export function* adPictures(film: AdFilm, perSecond: number) {
  const count = film.sec * perSecond;
  for (let index = 0; index < count; index += 1) yield adPicture(film, 1 - index / count);
}
