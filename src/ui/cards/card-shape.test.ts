import { expect, test } from "vitest";
import { CARD_SHAPES, cardSize } from "./card-shape";

test("cards keep the proportions of their pictures", () => {
  expect(cardSize("landscape-240")).toEqual({ width: 240, height: 135 });
  expect(cardSize("vertical-132")).toEqual({ width: 132, height: 235 });
  expect(cardSize("top10")).toEqual(cardSize("portrait-128"));
  expect(Object.values(CARD_SHAPES).filter(({ ranked }) => ranked)).toEqual([CARD_SHAPES.top10]);
});
