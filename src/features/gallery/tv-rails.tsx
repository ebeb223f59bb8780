/*
 * Draws a rail of sample cards for each card shape on TV, then a tile for each state a row can be
 * in without cards. Cards are made from the shape and the names of the current language, while the
 * functions that bind them to focus targets are made once, outside the components.
 */
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import { useI18n } from "../../app/locale-provider";
import { TvRailCards } from "../../ui/tv/tv-rail-cards";
import { TvRailFrame } from "../../ui/tv/tv-rail-frame";
import { TvStateTile } from "../../ui/tv/tv-state-tile";
import { LOGO, UPRIGHT_PICTURE, WIDE_PICTURE } from "./phone-pictures";

const NAMES = {
  en: ["A Short Title", "A Title of Two Lines", "A very long title that no card can hold on a single line"],
  ar: ["عنوان قصير", "عنوان من سطرين", "عنوان طويل جداً لا تتسع له أي بطاقة في سطر واحد مهما كبرت"],
};

const SHAPES: readonly CardShape[] = ["landscape-240", "portrait-128", "top10", "square", "vertical-132"];

/** Every way for a card to show its title, twice over. */
function cardsOf(shape: CardShape, names: readonly string[]): CardItem[] {
  const image = shape === "landscape-240" ? WIDE_PICTURE : UPRIGHT_PICTURE;
  const artwork = [{ image }, { image, logo: LOGO }, { logo: LOGO }, {}];
  // Eight cards come of four artworks taken twice. Card 5 has picture and logo, the third name and
  // no meta line; in the wide shape its progress is 75. In the top10 shape ranks run from 3 to 10,
  // so one has two digits.
  return [...artwork, ...artwork].map((art, index) => ({
    ...art,
    id: `${shape}-${index}`,
    title: names[index % names.length] ?? "",
    meta: index % 2 === 0 ? "2024 · 14+" : undefined,
    target: { name: "Title" },
    ...(shape === "top10" && { rank: index + 3 }),
    ...(shape === "landscape-240" && { progress: 15 * index }),
  }));
}

const bindIn = (shape: CardShape) => (_: CardItem, col: number) => ({
  target: { testID: `${shape}.${col}` },
});
/**
 * Built when the module loads, so a rail gets the same bind function at each render.
 */
const RAILS = SHAPES.map((shape) => ({ shape, bind: bindIn(shape) }));

export function Rails() {
  const { locale } = useI18n();
  return RAILS.map(({ shape, bind }) => (
    <TvRailFrame key={shape} title={shape}>
      <TvRailCards items={cardsOf(shape, NAMES[locale])} shape={shape} bindAt={() => bind} />
    </TvRailFrame>
  ));
}

export const StateTiles = () =>
  (["loading", "error", "unavailable"] as const).map((state) => (
    <TvRailFrame key={state} title={state}>
      <TvStateTile row={{ title: state, shape: "landscape-240", state }} target={{ testID: state }} />
    </TvRailFrame>
  ));
