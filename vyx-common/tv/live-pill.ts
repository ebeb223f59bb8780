import type { Translate } from "../i18n";
import type { LiveNow } from "../models/content";
import { SEPARATOR } from "../models/home";
import { minuteLabel, teamName } from "../models/matches";
import type { NavTarget } from "../models/navigation";
import type { MatchItem } from "../models/service";

/** One match that is being played, in a line. */
export interface LivePillModel {
  matchId: string;
  badge: string;
  line: string;
  /** The channel and the minute, as far as they are known. */
  detail: string;
  /** Spoken in place of the rest. */
  label: string;
  target: NavTarget;
}

export { minuteLabel };

const present = (...parts: readonly (string | undefined)[]) => parts.filter(Boolean);

/** The first match of the list that is live, has a score and can be watched. The live state is ahead of the list. */
export function livePill(
  matches: readonly MatchItem[] | undefined,
  live: LiveNow | undefined,
  t: Translate,
): LivePillModel | null {
  const scores = new Map(live?.matches.map((match) => [match.matchId, match]));
  for (const match of matches ?? []) {
    const { matchId, titleId, home, away } = match;
    const now = scores.get(matchId);
    const score = now?.score ?? match.score;
    if ((now?.status ?? match.status) !== "live" || !titleId || !score) continue;

    const channel = live?.channels.find(
      ({ onNow }) => onNow?.live && onNow.state === "now" && onNow.titleId === titleId,
    );
    const clock = now?.minute === undefined ? match.clock : minuteLabel(now.minute);
    const badge = t("match.live");
    const line = t("tvHome.liveScore", {
      home: teamName(home),
      homeScore: score.home,
      awayScore: score.away,
      away: teamName(away),
    });
    const detail = present(channel?.name, clock).join(SEPARATOR);
    return {
      matchId,
      badge,
      line,
      detail,
      label: present(badge, line, detail).join(", "),
      target: channel
        ? { name: "Player", params: { titleId: channel.id }, extra: { live: 1 } }
        : { name: "Player", params: { titleId } },
    };
  }
  return null;
}
