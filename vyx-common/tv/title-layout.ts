import type { Locale, Translate } from "../i18n";
import type { SeasonPage, TitlePage } from "../models/content";
import type { NavTarget } from "../models/navigation";
import type { DescriptorTracks } from "../models/playback";
import {
  backdropTestId,
  type EpisodeRowView,
  episodeRow,
  initialSeason,
  languageName,
  languagesLine,
  metaLine,
  myListButton,
  type PrimaryAction,
  primaryAction,
  seasonLabel,
} from "../models/title";
import { hasMenu, startSelection, trackMenu } from "./player-track-menu";

export type TitleActionId = "play" | "startOver" | "trailer" | "episodes" | "myList" | "tracks";

export interface TvTitleAction {
  id: TitleActionId;
  label: string;
  icon: "play" | "restart" | "chapters" | "check" | "plus" | "captions";
  target?: NavTarget;
  /** My list only: the title is on it. */
  selected?: boolean;
  accessibilityLabel?: string;
}

export interface TitlePicture {
  url: string;
  testID: string;
}

export interface TvTitleLayout {
  /** Lies at the end of the head. */
  art?: TitlePicture;
  eyebrow?: string;
  name: string;
  rating?: string;
  meta: string;
  synopsis?: string;
  languages?: string;
  actions: readonly TvTitleAction[];
  /** By number. */
  seasons: readonly { number: number; label: string }[];
  initialSeason?: number;
  tracks: DescriptorTracks;
  resume?: PrimaryAction["progress"];
  /** The action that has focus first. */
  initial: TitleActionId;
}

export interface TvTitleOptions {
  firstSeason?: SeasonPage;
  inList: boolean;
  locale: Locale;
  t: Translate;
  /** Whether viewers may restart what they have begun. */
  startOver?: boolean;
  trailer?: NavTarget;
}

export const titleArtUrl = ({ artwork }: Pick<TitlePage, "artwork">): string | undefined =>
  (artwork.hero16x9 ?? artwork.poster2x3)?.url || undefined;

export const titlePicture = (url: string): TitlePicture => ({ url, testID: backdropTestId(url) });

/** The title's languages as tracks to choose from, before a stream says what it has. */
export const titleTracks = (
  { audioTracks, subtitles }: Pick<TitlePage, "audioTracks" | "subtitles">,
  t: Translate,
): DescriptorTracks => ({
  audio: audioTracks.map((language, index) => ({
    id: `audio-${language}`,
    language,
    label: languageName(language, t),
    role: index === 0 ? "main" : "dub",
  })),
  text: subtitles.map((language) => ({
    id: `text-${language}`,
    language,
    label: languageName(language, t),
    role: "subtitle",
  })),
});

function titleSeasons({ titleKind, seasons }: TitlePage, t: Translate): TvTitleLayout["seasons"] {
  if (titleKind === "film") return [];
  return [...seasons]
    .sort((one, other) => one.number - other.number)
    .map((season) => ({ number: season.number, label: seasonLabel(season, t) }));
}

interface ActionFacts {
  page: TitlePage;
  primary: PrimaryAction;
  hasSeasons: boolean;
  hasTracks: boolean;
}

function titleActions(facts: ActionFacts, options: TvTitleOptions): TvTitleAction[] {
  const { primary, hasSeasons, hasTracks, page } = facts;
  const { inList, startOver = true, trailer, t } = options;
  const list = myListButton(page, inList, t);
  const actions: (TvTitleAction | false | undefined)[] = [
    { id: "play", label: primary.label, icon: "play", target: primary.target },
    startOver &&
      primary.startOver && {
        id: "startOver",
        label: t("title.startOver"),
        icon: "restart",
        target: primary.startOver,
      },
    trailer && { id: "trailer", label: t("title.trailer"), icon: "play", target: trailer },
    hasSeasons && { id: "episodes", label: t("title.episodesButton"), icon: "chapters" },
    {
      id: "myList",
      label: list.label,
      icon: inList ? "check" : "plus",
      selected: inList,
      accessibilityLabel: list.action,
    },
    hasTracks && { id: "tracks", label: t("title.audioSubtitles"), icon: "captions" },
  ];
  return actions.filter((action) => typeof action === "object");
}

/** Everything about a title that its television page shows, but for the episodes. */
export function tvTitleLayout(page: TitlePage, options: TvTitleOptions): TvTitleLayout {
  const { firstSeason, locale, t } = options;
  const primary = primaryAction(page, firstSeason, t);
  const seasons = titleSeasons(page, t);
  const tracks = titleTracks(page, t);
  const hasTracks = hasMenu(trackMenu(tracks, startSelection(tracks)));

  const artUrl = titleArtUrl(page);
  const synopsis = page.synopsis?.trim();
  const languages = languagesLine(page, locale, t);
  const season = seasons.length > 0 ? initialSeason(page) : undefined;
  return {
    ...(artUrl && { art: titlePicture(artUrl) }),
    ...(page.tagline && { eyebrow: page.tagline }),
    name: page.name,
    rating: page.rating,
    meta: metaLine(page, locale, t),
    ...(synopsis && { synopsis }),
    ...(languages && { languages }),
    actions: titleActions({ page, primary, hasSeasons: seasons.length > 0, hasTracks }, options),
    seasons,
    ...(season !== undefined && { initialSeason: season }),
    tracks,
    ...(primary.progress && { resume: primary.progress }),
    initial: "play",
  };
}

export interface TvEpisodes {
  cards: readonly EpisodeRowView[];
  /** The card that focus goes to first. */
  current: number;
}

export function tvEpisodes(
  season: SeasonPage | undefined,
  currentId: string | undefined,
  locale: Locale,
  t: Translate,
): TvEpisodes {
  const cards = (season?.episodes ?? []).map((episode) => episodeRow(episode, currentId, locale, t));
  return {
    cards,
    current: Math.max(
      0,
      cards.findIndex(({ current }) => current),
    ),
  };
}

export type TitlePress =
  { kind: "navigate"; target: NavTarget } | { kind: "toggleList" } | { kind: TitleActionId };

/** What a press of an action means. */
export function titleSelect({ actions }: Pick<TvTitleLayout, "actions">, id: string): TitlePress | undefined {
  const action = actions.find((candidate) => candidate.id === id);
  if (!action) return undefined;
  if (action.target) return { kind: "navigate", target: action.target };
  return action.id === "myList" ? { kind: "toggleList" } : { kind: action.id };
}
