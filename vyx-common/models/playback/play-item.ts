export type PlayItem =
  /** A film, a series or an episode. */
  | { kind: "title"; titleId: string }
  /** A slot plays that programme, from its start. */
  | { kind: "live"; channelId: string; slotId?: string };
