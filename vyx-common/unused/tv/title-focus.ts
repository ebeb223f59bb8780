import type { TrackMenu } from "../../tv/player-track-menu";
import { moveAlong } from "../../tv/reading-direction";
import type { RemoteAction } from "../../tv/remote-action";
import type { TvTitleLayout } from "../../tv/title-layout";

export interface TitleFocusContext {
  seasonCount: number;
  /** Index of the tab. */
  selectedSeason: number;
  episodeCount: number;
  /** Index of the card. */
  currentEpisode: number;
}

const NOWHERE: TitleFocusContext = { seasonCount: 0, selectedSeason: 0, episodeCount: 0, currentEpisode: 0 };

const directionOf = (rtl: boolean) => (rtl ? "rtl" : "ltr");

function itemAt(key: string, name: "seasonTab" | "episodeCard"): number | undefined {
  const [target, index] = key.split(".");
  return target === name && index ? Number(index) : undefined;
}

/** The control that a direction key leads to on a title page; nothing when focus stays. */
export function titleFocusMove(
  { actions }: Pick<TvTitleLayout, "actions">,
  key: string,
  action: RemoteAction,
  rtl = false,
  context: TitleFocusContext = NOWHERE,
): string | undefined {
  const { seasonCount, selectedSeason, episodeCount, currentEpisode } = context;
  const tab = seasonCount > 0 ? `seasonTab.${selectedSeason}` : undefined;
  const along = (count: number, index: number, keyAt: (index: number) => string | undefined) => {
    const next = moveAlong(count, index, action, directionOf(rtl));
    return next === null ? undefined : keyAt(next);
  };

  const season = itemAt(key, "seasonTab");
  if (season !== undefined) {
    if (action === "focusUp") return "play";
    if (action !== "focusDown") return along(seasonCount, season, (index) => `seasonTab.${index}`);
    return episodeCount > 0 ? `episodeCard.${Math.min(currentEpisode, episodeCount - 1)}` : undefined;
  }
  const episode = itemAt(key, "episodeCard");
  if (episode !== undefined) {
    return action === "focusUp" ? tab : along(episodeCount, episode, (index) => `episodeCard.${index}`);
  }
  if (action === "focusDown") return tab;
  const ids: string[] = actions.map(({ id }) => id);
  return along(ids.length, ids.indexOf(key), (index) => ids[index]);
}

/** The same among the chips of the track sheet and its Close button. */
export function titleSheetMove(
  { audio, text }: TrackMenu,
  key: string,
  action: RemoteAction,
  rtl = false,
): string | undefined {
  const groups = [audio, text].filter((chips) => chips.length > 0);
  if (key === "tracksClose") return action === "focusUp" ? groups.at(-1)?.[0]?.key : undefined;

  const at = groups.findIndex((chips) => chips.some((chip) => chip.key === key));
  const group = groups[at];
  if (!group) return undefined;
  const index = group.findIndex((chip) => chip.key === key);
  if (action === "focusUp" || action === "focusDown") {
    const next = groups[at + (action === "focusDown" ? 1 : -1)];
    if (next) return (next[index] ?? next.at(-1))?.key;
    return action === "focusDown" ? "tracksClose" : undefined;
  }
  const next = moveAlong(group.length, index, action, directionOf(rtl));
  return next === null ? undefined : group[next]?.key;
}
