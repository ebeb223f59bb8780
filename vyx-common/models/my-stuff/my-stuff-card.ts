import { formatDayShort, type Locale, type Translate } from "../../i18n";
import type { ArtworkImage, PersonalRowItem } from "../content";
import { kindLabel, percent, SEPARATOR, timeLeftLabel, titleMeta, titleTarget } from "../home";
import { type NavTarget, resumeTarget } from "../navigation";
import { type MyStuffTabKey, tabOf } from "./my-stuff-tabs";

export interface MyStuffCard {
  id: string;
  title: string;
  image?: ArtworkImage;
  meta: string;
  /** In percent, of what the viewer has begun. */
  progress?: number;
  /** How much time is left of it. */
  left?: string;
  target: NavTarget;
  /** Accessibility label. */
  label: string;
}

function picture({ artwork }: PersonalRowItem, tab: MyStuffTabKey): { image?: ArtworkImage } {
  const { hero16x9: wide, poster2x3: poster } = artwork;
  const image = tabOf(tab).layout === "column" ? (wide ?? poster) : (poster ?? wide);
  return image ? { image } : {};
}

const episodeCode = ({ episode }: PersonalRowItem, t: Translate): string | undefined =>
  episode && t("home.episodeCode", { s: episode.seasonNumber, e: episode.number });

export function leftLabel({ progress }: PersonalRowItem, t: Translate): string | undefined {
  if (!progress) return undefined;
  const { minutesLeft, durationSec, positionSec } = progress;
  return timeLeftLabel(minutesLeft === undefined ? durationSec - positionSec : minutesLeft * 60, t);
}

export function historyMeta(item: PersonalRowItem, locale: Locale, t: Translate): string {
  const { finishedAt } = item;
  const finished = finishedAt && t("mystuff.finished", { date: formatDayShort(finishedAt, locale) });
  return [episodeCode(item, t) ?? kindLabel(item, t), finished].filter(Boolean).join(SEPARATOR);
}

export function cardFor(
  item: PersonalRowItem,
  tab: MyStuffTabKey,
  locale: Locale,
  t: Translate,
): MyStuffCard {
  const { id, name, episode, progress } = item;
  const face = { id, title: name, ...picture(item, tab) };
  if (tab !== "continue" || !progress) {
    const meta = tab === "history" ? historyMeta(item, locale, t) : titleMeta(item, {}, t);
    return { ...face, meta, target: titleTarget(id), label: `${name}, ${meta}` };
  }
  const { positionSec, durationSec } = progress;
  const meta = episode ? [episodeCode(item, t), episode.name].join(SEPARATOR) : kindLabel(item, t);
  const left = leftLabel(item, t);
  return {
    ...face,
    meta,
    progress: progress.percent ?? percent(positionSec, durationSec),
    ...(left && { left }),
    target: resumeTarget(episode?.id ?? id, positionSec),
    label: [name, meta, left].filter(Boolean).join(", "),
  };
}
