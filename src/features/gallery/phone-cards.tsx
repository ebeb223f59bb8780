/*
 * Fills rails of several shapes with made-up cards, and shows the loading skeletons and the veil
 * beside them. One helper builds a rail from a shape and a short list of card variations, which it
 * repeats along the row. Presses are accepted but lead nowhere.
 */
import { View } from "react-native";
import type { CardItem } from "vyx-common/models/home";
import { useI18n } from "../../app/locale-provider";
import type { CardShape } from "../../ui/cards/card-shape";
import { Rail } from "../../ui/cards/rail";
import { RailSkeleton } from "../../ui/cards/rail-skeleton";
import { Veil } from "../../ui/cards/veil";
import { LOGO, UPRIGHT_PICTURE, WIDE_PICTURE } from "./phone-pictures";
import { Section } from "./phone-section";

const TITLES = {
  en: ["The Salt Road", "Jumping Grey Quays", "A very long name that no card has enough room for", "Orbit"],
  ar: ["طريق الملح", "أرصفة رمادية", "اسم طويل جدًا لا تتسع له أي بطاقة مهما كانت كبيرة", "مدار"],
};

/**
 * Laid over a card's defaults, so an entry's own meta replaces the general one, and the empty
 * entry leaves a card with text alone.
 */
const VARIETY: Partial<CardItem>[] = [
  {
    image: WIDE_PICTURE,
    logo: LOGO,
    progress: 40,
    meta: "20:00 – 21:30",
    subtitle: "Pandovira 1",
    live: true,
  },
  { image: WIDE_PICTURE, badge: "4K", duration: "1:42" },
  {},
  { logo: LOGO, progress: 0 },
];

const ROW_LENGTH = 24;

export function Cards() {
  const { locale, t } = useI18n();
  // Titles and variations both repeat by remainder. With VARIETY, card 5 gets the second title,
  // the second variation, rank 6 and id "5".
  const items = (variety: Partial<CardItem>[]): CardItem[] =>
    Array.from({ length: ROW_LENGTH }, (_, index) => ({
      id: `${index}`,
      title: TITLES[locale][index % TITLES[locale].length] ?? "",
      meta: t("home.kind.film"),
      rank: index + 1,
      target: { name: "Title", params: { titleId: `${index}` } },
      ...variety[index % variety.length],
    }));

  const rail = (shape: CardShape, variety: Partial<CardItem>[]) => ({
    id: shape,
    title: t("home.top10"),
    shape,
    items: items(variety),
    more: { label: t("home.tvGuide") },
  });
  // Three variations against four titles shift the pairs along the row: card 3 has the fourth
  // title with the first picture, and a pairing returns after 12 cards.
  const upright = [{ image: UPRIGHT_PICTURE }, { image: UPRIGHT_PICTURE, badge: "4K" }, {}];
  const open = () => {};
  return (
    <Section name="Rail" wide>
      <Rail rail={rail("landscape-240", VARIETY)} onItem={open} onMore={open} />
      <Rail rail={rail("top10", upright)} onItem={open} />
      <Rail rail={rail("square", [{ logo: LOGO }, {}])} onItem={open} />
      <Rail rail={rail("vertical-132", [{ image: UPRIGHT_PICTURE, duration: "0:42" }])} onItem={open} />
      <RailSkeleton shape="portrait-128" />
      <RailSkeleton shape="landscape-240" title={t("home.top10")} />
    </Section>
  );
}

export const Reveal = () => (
  <Section name="Veil">
    <View style={{ height: 240, backgroundColor: "#7a4f35" }}>
      <Veil />
    </View>
  </Section>
);
