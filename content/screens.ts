import type {
  Audience,
  DeviceClass,
  PersonalSection,
  ReleaseSection,
  ReleaseSlide,
  ScreenSectionRecord,
  SectionItemKind,
} from "vyx-common/models/content";
import type { ArtRole } from "./art/variants";
import { CHANNELS, GENRES_AR_ORDER, TITLES, text } from "./catalogue";
import { GENRE_IDS } from "./catalogue/records";
import { ids } from "./ids";

export const HERO = ["pearl-ledger", "ninety-floors", "last-dhow", "dune-signal", "cardamom-house"];
export const TOP_TEN = [
  "quiet-ward",
  "pearl-ledger",
  "falconers-debt",
  "majlis-of-thieves",
  "ninety-floors",
  "cardamom-house",
  "glass-oasis",
  "tin-whale",
  "offside",
  "last-dhow",
];
export const NEW_HERE = [
  "lantern-fish",
  "dune-signal",
  "lighthouse",
  "one-more",
  "quiet-ward",
  "eleven-minutes",
  "majlis-of-thieves",
  "four-degrees",
  "glass-oasis",
];
export const FAMILY_NIGHT = [
  "clockwork-souk",
  "shamal",
  "moon-goat",
  "paper-camels",
  "tin-whale",
  "lantern-fish",
];
export const OLD_QUARTER = ["tea-radio", "cardamom-house"];

export const EDGE_OF_SEAT = ["ninety-floors", "falconers-debt", "glass-oasis", "last-dhow"];
export const FOR_TWO = ["lighthouse", "offside"];
const UNDER_TWENTY = ["eleven-minutes", "tea-radio", "paper-camels", "one-more"];

const STORIES = ["silver-reel", "darb", "falak", "khuyoot"];
const LIVING = ["lamma", "tannour", "naghma", "zaatoor", "nahla"];

const BADGE = text("New season", "موسم جديد");
const KIDS_BADGE = text("Brand new", "جديد جداً");

export const titles = (slugs: readonly string[]) => slugs.map(ids.title);
export const channels = (slugs: readonly string[]) => slugs.map(ids.channel);

export function section(
  slug: string,
  type: ReleaseSection["type"],
  title: ReleaseSection["title"],
  of: SectionItemKind,
  items: readonly string[],
  more: Partial<ReleaseSection> = {},
): ReleaseSection {
  return { id: ids.section(slug), type, title, of, items, ...more };
}

export const posters = (slug: string, title: ReleaseSection["title"], slugs: readonly string[]) =>
  section(slug, "rail", title, "title", titles(slugs), { size: "portrait-128" });

/** `logos`: the titles are written as their own artwork has them. */
export function hero(
  slug: string,
  slugs: readonly string[],
  device: DeviceClass,
  { badge = BADGE, logos = false } = {},
): ReleaseSection {
  const slides = (wideRole: ArtRole, logoRole: ArtRole, label: string) =>
    slugs.map((title, at): ReleaseSlide => {
      const wide = ids.art(wideRole, title);
      return {
        titleId: ids.title(title),
        ...(device === "tv" ? { image: wide } : { image: ids.art("heroMobile", title), imageWide: wide }),
        ...(logos && { logo: ids.art(logoRole, title) }),
        ...(at === 0 && { badge: label }),
      };
    });
  return section(slug, "hero", text("Featured", "مختارات"), "title", titles(slugs), {
    slides: slides("heroTV", "titleLogo", badge.en),
    slidesAr: slides("heroTVAr", "logoAr", badge.ar),
  });
}

export const PERSONAL: readonly PersonalSection[] = [
  {
    id: ids.section("continue"),
    type: "continue",
    title: text("Continue watching", "تابع المشاهدة"),
    personal: true,
    row: "continue",
  },
  {
    id: ids.section("my-list"),
    type: "rail",
    title: text("My list", "قائمتي"),
    personal: true,
    row: "my-list",
    size: "landscape-240",
  },
];

export const onNow = (slug: string, slugs: readonly string[]) =>
  section(slug, "live-now", text("On now", "يُعرض الآن"), "channel", channels(slugs));

const home = (device: DeviceClass, personal: readonly PersonalSection[]): ScreenSectionRecord[] => [
  hero("home-hero", HERO, device),
  ...personal,
  section("top-ten", "top10", text("Top 10", "الأكثر مشاهدة"), "title", titles(TOP_TEN), {
    ranks: TOP_TEN.map((_, at) => at + 1),
  }),
  posters("new-here", text("New on Pandovira", "جديد باندوفيرا"), NEW_HERE),
  posters("family-night", text("Family night", "سهرة العائلة"), FAMILY_NIGHT),
  onNow(
    "home-on-now",
    CHANNELS.slice(0, 6).map(({ slug }) => slug),
  ),
  posters("old-quarter", text("Stories from the old quarter", "حكايات الحيّ القديم"), OLD_QUARTER),
];

const everyChannel = CHANNELS.map(({ slug }) => slug);

const live: readonly ScreenSectionRecord[] = [
  onNow("live-on-now", everyChannel),
  section("live-channels", "channels", text("All channels", "كل القنوات"), "channel", channels(everyChannel)),
  section(
    "live-stories",
    "rail",
    text("Cinema and discovery", "سينما واكتشاف"),
    "channel",
    channels(STORIES),
    {
      size: "portrait-128",
    },
  ),
  section(
    "live-living",
    "rail",
    text("Home, music and kids", "البيت والموسيقى والأطفال"),
    "channel",
    channels(LIVING),
    {
      size: "portrait-128",
    },
  ),
];

const searchBrowse: readonly ScreenSectionRecord[] = [
  section("genres", "chips", text("Genres", "التصنيفات"), "genre", GENRE_IDS, { itemsAr: GENRES_AR_ORDER }),
  posters("edge-of-seat", text("Edge of your seat", "على حافة المقعد"), EDGE_OF_SEAT),
  posters("for-two", text("A film for two", "فيلم لشخصين"), FOR_TWO),
  posters("under-twenty", text("Under twenty minutes", "أقلّ من عشرين دقيقة"), UNDER_TWENTY),
];

const KIDS_HERO = ["tin-whale", "lantern-fish", "moon-goat", "clockwork-souk"];
const YOUNGEST_RANK = 0;
const OLDER_RANK = 1;

function kidsHome(device: DeviceClass, maxRank: number): ScreenSectionRecord[] {
  const shown = TITLES.filter(({ maturity }) => maturity.kids && maturity.mat <= maxRank).map(
    ({ slug }) => slug,
  );
  const featured = maxRank > YOUNGEST_RANK ? [...KIDS_HERO, "four-degrees"] : KIDS_HERO;
  return [
    hero("kids-hero", featured, device, { badge: KIDS_BADGE }),
    posters("kids-all", text("Pick a story", "اختر حكاية"), shown),
  ];
}

const GROWN_UP: readonly Audience[] = ["adult", "signed-out"];
const KIDS: readonly [Audience, number][] = [
  ["kids-0-4", YOUNGEST_RANK],
  ["kids-5-8", OLDER_RANK],
  ["kids-9-12", OLDER_RANK],
];

export type Screens = Record<string, readonly ScreenSectionRecord[]>;

/** Every screen of every audience, for televisions and for phones. */
export function screens(homeOf = home): Screens {
  const result: Screens = {};
  for (const device of ["tv", "other"] as const) {
    for (const audience of GROWN_UP) {
      result[`home|${audience}|${device}`] = homeOf(device, audience === "adult" ? PERSONAL : []);
      result[`live|${audience}|${device}`] = live;
      result[`search-browse|${audience}|${device}`] = searchBrowse;
    }
    for (const [audience, maxRank] of KIDS) {
      result[`kids-home|${audience}|${device}`] = kidsHome(device, maxRank);
      result[`live|${audience}|${device}`] = [];
      result[`search-browse|${audience}|${device}`] = [];
    }
  }
  return result;
}
