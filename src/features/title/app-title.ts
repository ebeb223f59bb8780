import { brand } from "vyx-common/brand/pandovira";
import type { Translate } from "vyx-common/i18n";
import type { TitlePage } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import * as library from "vyx-common/models/title";
import { appTarget, withAppTarget } from "../../nav/app-target";

export type PrimaryAction = library.PrimaryAction;
export type EpisodeRowView = Omit<library.EpisodeRowView, "still">;

const LINKS = `${brand.scheme}://`;

export function primaryAction(...facts: Parameters<typeof library.primaryAction>): PrimaryAction {
  const { startOver, ...action } = withAppTarget(library.primaryAction(...facts));
  return { ...action, ...(startOver && { startOver: appTarget(startOver) }) };
}

export function appEpisode({ still: _, target, ...row }: library.EpisodeRowView): EpisodeRowView {
  return { ...row, ...(target && { target: appTarget(target) }) };
}

export const episodeRow = (...facts: Parameters<typeof library.episodeRow>): EpisodeRowView =>
  appEpisode(library.episodeRow(...facts));

export const relatedItems = (...facts: Parameters<typeof library.relatedItems>): CardItem[] =>
  library.relatedItems(...facts).map(withAppTarget);

/** A link that opens the title in the application. */
export const shareUrl = (titleId: string): string => library.shareUrl(LINKS, titleId);

export const shareMessage = (page: Pick<TitlePage, "id" | "name">, t: Translate): string =>
  library.shareMessage(LINKS, page, t);
