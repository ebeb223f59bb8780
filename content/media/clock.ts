import { paint, write } from "./easel";
import { PICTURE } from "./encode";

/** H.264 cuts a picture into blocks of this size, and those, row by row, into slices of so many blocks. */
const BLOCK = 16;
export const BLOCKS_PER_SLICE = 8;

const SLICE = { width: BLOCK * BLOCKS_PER_SLICE, height: BLOCK };
const SLICES_PER_ROW = PICTURE.width / SLICE.width;

/** In slices: three columns, one for each of hours, minutes and seconds. */
const PLACE = { column: 1, row: 9, rows: 5 };

const UNITS = ["hours", "minutes", "seconds"] as const;
export const CLOCK_PICTURES = 60;

export const CLOCK_LEFT = PLACE.column * SLICE.width;
export const CLOCK_TOP = PLACE.row * SLICE.height;
const HEIGHT = PLACE.rows * SLICE.height;

/** Three letters of the face, "07:", fill a column. */
const LETTER_SIZE = SLICE.width / 3 / 0.6;
const BASELINE = CLOCK_TOP + HEIGHT / 2 + LETTER_SIZE * 0.35;

const twoDigits = (value: number) => String(value).padStart(2, "0");

export const clockPicture = (hours: number, minutes: number, seconds: number): Buffer =>
  paint((brush) => {
    brush.fillRect(0, 0, PICTURE.width, PICTURE.height);
    write(brush, [hours, minutes, seconds].map(twoDigits).join(":"), {
      x: CLOCK_LEFT,
      y: BASELINE,
      size: LETTER_SIZE,
      colour: "white",
      family: "ibm-plex-mono",
    });
  });

/**
 * The clock at 00:00:00, 01:01:01 and so on to 59:59:59. Slices don't depend on each other, so any time can be put
 * together from the columns of these.
 */
export function* clockPictures() {
  for (let part = 0; part < CLOCK_PICTURES; part += 1) yield clockPicture(part, part, part);
}

/** The numbers of the slices that show each unit. */
export const clockSlices = () =>
  Object.fromEntries(
    UNITS.map((unit, index) => [
      unit,
      Array.from(
        { length: PLACE.rows },
        (_, row) => (PLACE.row + row) * SLICES_PER_ROW + PLACE.column + index,
      ),
    ]),
  );
