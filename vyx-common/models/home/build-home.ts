import type { Locale, Translate } from "../../i18n";
import type {
  AudienceScreen,
  CardShape,
  PersonalRow,
  PersonalRowItem,
  ScreenSection,
  TitleItem,
} from "../content";
import { type CardContext, channelItem, shortItem, titleItem, titleTarget } from "./build-cards";
import type { CardItem } from "./card-item";
import { badgesOf, titleMeta } from "./card-labels";
import type { HomeBlock } from "./home-block";
import type { PersonalRowStates } from "./shown-screen";

type SectionType = ScreenSection["type"];

/** Sections whose cards a genre filter applies to. */
const TITLE_SECTIONS: ReadonlySet<SectionType> = new Set<SectionType>([
  "hero",
  "rail",
  "top10",
  "continue",
  "because",
]);

export interface HomeOptions {
  screen: AudienceScreen;
  rows: PersonalRowStates;
  /** The chosen genre. */
  genre: string | null;
  locale: Locale;
  t: Translate;
  /** The screen's clock. */
  nowMs: number;
  shortsOn?: boolean;
  /** Whether a child's rules keep a title from them: the screen may be older than these. */
  isKeptBack?(titleId: string): boolean;
}

interface BuildContext extends CardContext, HomeOptions {
  /** Whether a title is in the chosen genre, and the viewer may see it. */
  isShown(title: Pick<TitleItem, "id" | "genres">): boolean;
}

function shapeOf({ type, cardSize }: ScreenSection): CardShape {
  switch (type) {
    case "top10":
      return "top10";
    case "shorts":
      return "vertical-132";
    case "channels":
      return cardSize ?? "square";
    case "live-now":
    case "continue":
    case "because":
      return cardSize ?? "landscape-240";
    default:
      return cardSize ?? "portrait-128";
  }
}

const sectionTitle = ({ type, title }: ScreenSection, t: Translate) =>
  type === "top10" ? t("home.top10") : title;

const titlesIn = ({ items }: ScreenSection) => items.filter((item) => item.kind === "title");

function heroBlock(section: ScreenSection, { t, genreNames, isShown }: BuildContext): HomeBlock | null {
  const title = titlesIn(section).find(isShown);
  if (!title) return null;
  const { id, name, tagline, artwork } = title;
  const synopsis = title.synopsis?.trim();
  const image = artwork.hero16x9 ?? artwork.poster2x3;
  return {
    kind: "hero",
    id: section.id,
    hero: {
      ...(tagline && { eyebrow: tagline }),
      title: name,
      meta: titleMeta(title, genreNames, t, false),
      badges: badgesOf(title),
      ...(synopsis && { synopsis }),
      ...(image && { image }),
      primary: { label: t("home.play"), target: { name: "Player", params: { titleId: id } } },
      titleTarget: titleTarget(id),
    },
  };
}

function chipsBlock({ id, items }: ScreenSection, { t, genre }: BuildContext): HomeBlock | null {
  const genres = items.filter((item) => item.kind === "genre");
  if (genres.length === 0) return null;
  const chips = [{ id: null, name: t("home.chipAll") }, ...genres].map((chip) => ({
    id: chip.id,
    label: chip.name,
    selected: chip.id === genre,
  }));
  return { kind: "chips", id, label: t("home.chipsLabel"), chips };
}

function railBlock(
  section: ScreenSection,
  cards: readonly CardItem[],
  { t }: BuildContext,
  row?: PersonalRow,
) {
  if (cards.length === 0) return null;
  const { id, type } = section;
  const guide = type === "live-now";
  const basedOn = type === "because" ? row?.basedOn : undefined;
  const rail = {
    id,
    title: basedOn ? t("home.because", { title: basedOn.name }) : sectionTitle(section, t),
    shape: shapeOf(section),
    items: type === "top10" ? [...cards].sort((one, other) => (one.rank ?? 0) - (other.rank ?? 0)) : cards,
    testID: `section-${type}`,
    ...(guide && { more: { label: t("home.tvGuide") } }),
  };
  return { kind: "rail", id, sectionType: type, guide, rail } satisfies HomeBlock;
}

const titleCards = (section: ScreenSection, items: readonly PersonalRowItem[], context: BuildContext) =>
  items.filter(context.isShown).map((item) => titleItem(item, section.type, shapeOf(section), context));

function personalBlock(section: ScreenSection, context: BuildContext): HomeBlock | null {
  const { id, type, title, rowKey } = section;
  if (!rowKey || context.screen.audience === "signed-out") return null;
  const state = context.rows[rowKey] ?? { status: "loading" };
  if (state.status === "ready") {
    return railBlock(section, titleCards(section, state.row.items, context), context, state.row);
  }
  if (context.genre !== null) return null;
  const place = { id, sectionType: type, title, shape: shapeOf(section) };
  return state.status === "error"
    ? { kind: "row-error", ...place, rowKey }
    : { kind: "row-loading", ...place };
}

function cardsOf(section: ScreenSection, context: BuildContext): CardItem[] {
  const { type, items } = section;
  const { genre, titles, isShown } = context;
  switch (type) {
    case "rail":
    case "top10":
    case "continue":
    case "because":
      return titleCards(section, titlesIn(section), context);
    case "shorts":
      return items
        .filter((item) => item.kind === "short")
        .filter(({ linkedTitleId: id = "" }) => isShown({ id, genres: titles[id]?.genres ?? [] }))
        .map((short) => shortItem(short, context));
    case "live-now":
    case "channels":
      if (genre !== null) return [];
      return items
        .filter((item) => item.kind === "channel")
        .map((channel) => channelItem(channel, type, context));
    default:
      return [];
  }
}

function blockOf(section: ScreenSection, context: BuildContext): HomeBlock | null {
  const { genre, t, shortsOn = true } = context;
  const { id, type } = section;
  if (type === "shorts" && !shortsOn) return null;
  if (section.unavailable) {
    if (genre !== null) return null;
    const title = sectionTitle(section, t);
    return { kind: "section-unavailable", id, sectionType: type, title, shape: shapeOf(section) };
  }
  if (type === "hero") return heroBlock(section, context);
  if (type === "chips") return chipsBlock(section, context);
  if (section.personal) return personalBlock(section, context);
  return railBlock(section, cardsOf(section, context), context);
}

/** Arabic screens open with their chips. */
function chipsFirst(blocks: readonly HomeBlock[]): HomeBlock[] {
  const isChips = ({ kind }: HomeBlock) => kind === "chips";
  return [...blocks.filter(isChips), ...blocks.filter((block) => !isChips(block))];
}

export function buildHome(options: HomeOptions): HomeBlock[] {
  const { screen, genre, locale, isKeptBack = () => false } = options;
  const genreNames: Record<string, string> = {};
  const titles: Record<string, TitleItem> = {};
  // Callers with a reader of their own leave out what personal sections don't have.
  const sections = screen.sections.map((section) => ({ ...section, items: section.items ?? [] }));
  for (const item of sections.flatMap(({ items }) => items)) {
    if (item.kind === "genre") genreNames[item.id] = item.name;
    if (item.kind === "title") titles[item.id] ??= item;
  }
  const isShown: BuildContext["isShown"] = ({ id, genres }) =>
    !isKeptBack(id) && (genre === null || genres.includes(genre));
  const context: BuildContext = { ...options, genreNames, titles, isShown };

  const blocks: HomeBlock[] = [];
  let hit = false;
  for (const section of sections) {
    const block = blockOf(section, context);
    if (!block) continue;
    blocks.push(block);
    hit ||= (block.kind === "hero" || block.kind === "rail") && TITLE_SECTIONS.has(section.type);
  }
  if (genre !== null && !hit) {
    blocks.push({ kind: "filter-empty", id: "filter-empty", genre: genreNames[genre] ?? genre });
  }
  return locale === "ar" ? chipsFirst(blocks) : blocks;
}
