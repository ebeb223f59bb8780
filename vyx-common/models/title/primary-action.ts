import type { Translate } from "../../i18n";
import type { SeasonPage, TitlePage } from "../content";
import { percent, timeLeftLabel } from "../home";
import { type NavTarget, playTarget, resumeTarget } from "../navigation";

type Resume = NonNullable<TitlePage["resume"]>;

export interface PrimaryAction {
  kind: "play" | "resume";
  label: string;
  target: NavTarget;
  progress?: {
    /** Whole percent. */
    percent: number;
    left: string;
  };
  startOver?: NavTarget;
}

function resumeLabel({ episodeId, seasonNumber, episodeNumber }: Resume, t: Translate): string {
  if (!episodeId || seasonNumber === undefined || episodeNumber === undefined) return t("title.resume");
  return t("title.resumeEpisode", { s: seasonNumber, e: episodeNumber });
}

function resumeAction(page: TitlePage, resume: Resume, t: Translate): PrimaryAction {
  const { positionSec, durationSec } = resume;
  const playedId = resume.episodeId ?? page.id;
  return {
    kind: "resume",
    label: resumeLabel(resume, t),
    target: resumeTarget(playedId, positionSec),
    progress: {
      percent: percent(positionSec, durationSec),
      left: timeLeftLabel(durationSec - positionSec, t),
    },
    startOver: playTarget(playedId, 0),
  };
}

/** What the title's main button does. A series plays its first episode once the first season is known. */
export function primaryAction(
  page: TitlePage,
  firstSeason: SeasonPage | undefined,
  t: Translate,
): PrimaryAction {
  if (page.resume) return resumeAction(page, page.resume, t);
  const [first] = page.seasons;
  if (page.titleKind === "film" || !first) {
    return { kind: "play", label: t("title.play"), target: playTarget(page.id) };
  }
  const episodes = firstSeason?.season.number === first.number ? firstSeason.episodes : [];
  const episode = episodes.find(({ available }) => available);
  return {
    kind: "play",
    label: t("title.playEpisode", { s: first.number, e: episode?.number ?? 1 }),
    // Once all is watched, the first episode is offered again.
    target:
      episode && episode.state !== "watched"
        ? resumeTarget(episode.id, 0)
        : playTarget(episode?.id ?? page.id),
  };
}
