import { formatDayShort, type Locale, type Translate } from "../../i18n";
import type { ArtworkImage, EpisodeEntry } from "../content";
import { percent, runtimeLabel, SEPARATOR, timeLeftLabel } from "../home";
import { type NavTarget, playTarget, resumeTarget } from "../navigation";

export interface EpisodeRowView {
  id: string;
  number: number;
  title: string;
  state: EpisodeEntry["state"];
  /** The episode in which the viewer stopped. */
  current: boolean;
  synopsis?: string;
  still?: Required<ArtworkImage>;
  meta: string;
  /** Spoken in place of the title. */
  label: string;
  /** Whole percent. */
  progress?: number;
  /** Absent while the episode can't be played yet. */
  target?: NavTarget;
}

type Watching = Pick<EpisodeRowView, "meta" | "label" | "progress" | "target">;

function arriving({ number, name, availableFrom }: EpisodeEntry, locale: Locale, t: Translate) {
  if (!availableFrom) return undefined;
  const date = formatDayShort(availableFrom, locale);
  return {
    meta: t("title.arrives", { date }),
    label: t("title.arrivesLabel", { n: number, name, date }),
  };
}

function watching({ id, number, name, state, progress }: EpisodeEntry, runtime: string, t: Translate) {
  const label = t("title.playEpisodeLabel", { n: number, name });
  const row = (more: string | undefined, done?: number, positionSec = 0): Watching => ({
    meta: more ? `${runtime}${SEPARATOR}${more}` : runtime,
    label,
    ...(done !== undefined && { progress: done }),
    target: positionSec > 0 ? resumeTarget(id, positionSec) : playTarget(id),
  });
  if (state === "watched") return row(t("title.watched"), 100);
  if (state !== "in-progress" || !progress) return row(undefined);
  const { positionSec, durationSec } = progress;
  return row(timeLeftLabel(durationSec - positionSec, t), percent(positionSec, durationSec), positionSec);
}

export function episodeRow(
  episode: EpisodeEntry,
  currentId: string | undefined,
  locale: Locale,
  t: Translate,
): EpisodeRowView {
  const { id, number, name, synopsis, durationSec, artwork, available, state } = episode;
  const title = t("title.episodeName", { n: number, name });
  const runtime = runtimeLabel(Math.max(1, Math.round(durationSec / 60)), t);
  const isUpcoming = !available || state === "upcoming";
  const still = artwork.still16x9;
  return {
    id,
    number,
    title,
    state,
    current: id === currentId,
    ...(synopsis && { synopsis }),
    ...(still?.url && { still: { url: still.url, alt: still.alt ?? "" } }),
    ...(isUpcoming
      ? (arriving(episode, locale, t) ?? { meta: runtime, label: title })
      : watching(episode, runtime, t)),
  };
}
