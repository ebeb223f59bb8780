export type RemoteAction =
  | "focusUp"
  | "focusDown"
  | "focusLeft"
  | "focusRight"
  | "select"
  | "back"
  | "playPause"
  | "seekForward"
  | "seekBackward"
  | "channelUp"
  | "channelDown";

export const REMOTE_DIGITS = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"] as const;
export type RemoteDigit = (typeof REMOTE_DIGITS)[number];

export interface RemoteKeyEvent {
  /** As the platform names the key: "right", "longRight" while it is held, "digit5". */
  kind: string;
  edge?: "down" | "up";
}

const ACTIONS: ReadonlyMap<string, RemoteAction> = new Map([
  ["up", "focusUp"],
  ["down", "focusDown"],
  ["left", "focusLeft"],
  ["right", "focusRight"],
  ["select", "select"],
  ["back", "back"],
  ["playPause", "playPause"],
  ["fastForward", "seekForward"],
  ["rewind", "seekBackward"],
  ["channelUp", "channelUp"],
  ["channelDown", "channelDown"],
]);

/** Holding these keys repeats their action. */
const HELD_KINDS: ReadonlyMap<string, string> = new Map([
  ["longUp", "up"],
  ["longDown", "down"],
  ["longLeft", "left"],
  ["longRight", "right"],
  ["longFastForward", "fastForward"],
  ["longRewind", "rewind"],
  ["longChannelUp", "channelUp"],
  ["longChannelDown", "channelDown"],
]);

/** A short press counts once it is over, a held key at every repeat. */
const counts = ({ kind, edge }: RemoteKeyEvent): boolean =>
  edge === (kind.startsWith("long") ? "down" : "up");

export const actionForEvent = (event: RemoteKeyEvent): RemoteAction | null =>
  counts(event) ? (ACTIONS.get(HELD_KINDS.get(event.kind) ?? event.kind) ?? null) : null;

export const digitForEvent = (event: RemoteKeyEvent): RemoteDigit | null =>
  counts(event) ? (REMOTE_DIGITS.find((digit) => event.kind === `digit${digit}`) ?? null) : null;
