import { formatDuration, type Locale, type Translate } from "../../i18n";
import type {
  Artwork,
  ArtworkImage,
  ArtworkSlot,
  CardShape,
  ChannelItem,
  PersonalRowItem,
  ScreenSection,
  ShortItem,
  TitleItem,
} from "../content";
import { type NavTarget, playTarget, resumeTarget } from "../navigation";
import type { CardItem } from "./card-item";
import { continueMeta, type GenreNames, percent, slotTimes, titleMeta } from "./card-labels";

type SectionType = ScreenSection["type"];

export interface CardContext {
  t: Translate;
  locale: Locale;
  genreNames: GenreNames;
  /** The screen's titles by id. */
  titles: Readonly<Record<string, TitleItem>>;
  /** The screen's clock. */
  nowMs: number;
}

const PICTURES: Readonly<Record<CardShape, readonly [ArtworkSlot, ArtworkSlot]>> = {
  "landscape-240": ["hero16x9", "poster2x3"],
  "portrait-128": ["poster2x3", "hero16x9"],
  top10: ["poster2x3", "hero16x9"],
  square: ["square", "hero16x9"],
  "vertical-132": ["vertical9x16", "poster2x3"],
};

function picture(artwork: Artwork, shape: CardShape): { image?: ArtworkImage } {
  const [first, second] = PICTURES[shape] ?? PICTURES["portrait-128"];
  const image = artwork[first] ?? artwork[second];
  return image ? { image } : {};
}

export const titleTarget = (titleId: string): NavTarget => ({ name: "Title", params: { titleId } });

export function titleItem(
  item: PersonalRowItem,
  sectionType: SectionType,
  shape: CardShape,
  { t, genreNames }: Pick<CardContext, "t" | "genreNames">,
): CardItem {
  const { id, name, progress, episode, rank, artwork } = item;
  const card = { id, title: name, ...picture(artwork, shape) };
  if (sectionType === "continue" && progress) {
    const { positionSec, durationSec } = progress;
    return {
      ...card,
      meta: continueMeta(item, t),
      progress: percent(positionSec, durationSec),
      target: resumeTarget(episode?.id ?? id, positionSec),
    };
  }
  return {
    ...card,
    meta: titleMeta(item, genreNames, t),
    target: titleTarget(id),
    ...(sectionType === "top10" && rank !== undefined && { rank }),
  };
}

const imageIn = (image: ArtworkImage | undefined): ArtworkImage | undefined =>
  image?.url ? { url: image.url, ...(image.alt && { alt: image.alt }) } : undefined;

export function channelItem(
  channel: ChannelItem,
  sectionType: SectionType,
  { t, locale, nowMs }: Pick<CardContext, "t" | "locale" | "nowMs">,
): CardItem {
  const { id, name, number, live, artwork, onNow } = channel;
  const image = imageIn(artwork.hero16x9);
  const logo = imageIn(artwork.logo);
  const target: NavTarget = { name: "Player", params: { titleId: id }, extra: { live: 1 } };
  const card = {
    id,
    live,
    ...(image && { image }),
    ...(logo && { logo }),
    target,
  };
  if (sectionType === "channels" || !onNow) {
    return { ...card, title: name, meta: t("home.channelNumber", { n: number }) };
  }
  const start = Date.parse(onNow.start);
  return {
    ...card,
    title: onNow.name,
    subtitle: name,
    meta: slotTimes(onNow, locale),
    progress: percent(nowMs - start, Date.parse(onNow.end) - start),
    label: t("home.liveLabel", { programme: onNow.name, channel: name }),
  };
}

export function shortItem(short: ShortItem, { titles }: Pick<CardContext, "titles">): CardItem {
  const { id, name, durationSec, artwork, linkedTitleId } = short;
  const linked = linkedTitleId === undefined ? undefined : titles[linkedTitleId];
  return {
    id,
    title: name,
    duration: formatDuration(durationSec),
    ...picture(artwork, "vertical-132"),
    target: playTarget(id),
    ...(linked && { meta: linked.name }),
  };
}
