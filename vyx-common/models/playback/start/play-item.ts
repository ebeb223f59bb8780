export type PlayItem =
  /** A film, a series or an episode. */
  | { kind: "title"; titleId: string }
  /** A slot plays that programme, from its start. */
  | { kind: "live"; channelId: string; slotId?: string };

/** A playback that continues after sign-in. */
export interface PlayIntent {
  feature: "play";
  targetId: string;
}

export const playIntent = (item: PlayItem): PlayIntent => ({
  feature: "play",
  targetId: item.kind === "title" ? item.titleId : `live:${item.channelId}`,
});

/** The same for items that play the same. */
export const playItemKey = (item: PlayItem): string =>
  item.kind === "title" ? `title:${item.titleId}` : `live:${item.channelId}:${item.slotId ?? ""}`;
