export const PLAYER_ACTIONS = [
  "togglePlay",
  "seekBack10",
  "seekForward10",
  "volumeUp",
  "volumeDown",
  "toggleSubtitles",
  "toggleFullscreen",
] as const;

export type PlayerAction = (typeof PLAYER_ACTIONS)[number];

interface PlayerKey {
  action: PlayerAction;
  /** The text key that names its use in a list of hints. */
  hint: string;
}

const PLAY: PlayerKey = { action: "togglePlay", hint: "player.play" };
const SUBTITLES: PlayerKey = { action: "toggleSubtitles", hint: "player.subtitles" };
const FULLSCREEN: PlayerKey = { action: "toggleFullscreen", hint: "player.fullscreen" };

export const PLAYER_KEY_MAP: ReadonlyMap<string, PlayerKey> = new Map([
  [" ", PLAY],
  ["Spacebar", PLAY],
  ["ArrowLeft", { action: "seekBack10", hint: "player.hintSeek" }],
  ["ArrowRight", { action: "seekForward10", hint: "player.hintSeek" }],
  ["ArrowUp", { action: "volumeUp", hint: "player.mute" }],
  ["ArrowDown", { action: "volumeDown", hint: "player.mute" }],
  ["c", SUBTITLES],
  ["C", SUBTITLES],
  ["f", FULLSCREEN],
  ["F", FULLSCREEN],
]);

export interface KeyModifiers {
  ctrlKey?: boolean;
  altKey?: boolean;
  metaKey?: boolean;
}

/** What a keyboard's key does in a player; with a modifier it belongs to the browser. */
export const playerActionFor = (
  key: string,
  { ctrlKey, altKey, metaKey }: KeyModifiers = {},
): PlayerAction | undefined => (ctrlKey || altKey || metaKey ? undefined : PLAYER_KEY_MAP.get(key)?.action);
