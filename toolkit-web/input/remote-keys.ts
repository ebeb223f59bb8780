/** Key kinds as Android TV names them, by the browser's key names. */
const KINDS: Record<string, string> = {
  ArrowUp: "up",
  ArrowDown: "down",
  ArrowLeft: "left",
  ArrowRight: "right",
  Enter: "select",
  Escape: "back",
  Backspace: "back",
  BrowserBack: "back",
  GoBack: "back",
  " ": "playPause",
  p: "playPause",
  MediaPlayPause: "playPause",
  MediaPlay: "play",
  MediaPause: "pause",
  MediaStop: "stop",
  MediaFastForward: "fastForward",
  MediaRewind: "rewind",
  MediaTrackNext: "next",
  MediaTrackPrevious: "previous",
  PageUp: "channelUp",
  PageDown: "channelDown",
  ChannelUp: "channelUp",
  ChannelDown: "channelDown",
  ContextMenu: "menu",
};

const HELD_KINDS: Record<string, string> = {
  up: "longUp",
  down: "longDown",
  left: "longLeft",
  right: "longRight",
  select: "longSelect",
  playPause: "longPlayPause",
  fastForward: "longFastForward",
  rewind: "longRewind",
  channelUp: "longChannelUp",
  channelDown: "longChannelDown",
};

export const KEY_DOWN = 0;
export const KEY_UP = 1;

export interface RemoteKeyEvent {
  eventType: string;
  eventKeyAction: typeof KEY_DOWN | typeof KEY_UP;
}

/** The remote key behind a browser's key name; null for a key that no remote control has. */
export const remoteKind = (key: string) => (/^\d$/.test(key) ? key : (KINDS[key] ?? null));

export interface KeyPress {
  isRepeat: boolean;
  event: RemoteKeyEvent | null;
}

/**
 * Tells short presses from holds as a TV device does: a press emits the plain kind at both edges, and a held key the
 * held kind at each repeat and at its release. Null for the rest of a press that began elsewhere: in a text field, or
 * before the page had the keyboard.
 */
export function createKeyEdges() {
  const held = new Map<string, boolean>();
  return {
    press(kind: string, isRepeat: boolean): KeyPress | null {
      const isHeld = held.has(kind);
      if (!isHeld && isRepeat) return null;
      held.set(kind, isHeld);
      const eventType = isHeld ? HELD_KINDS[kind] : kind;
      return { isRepeat: isHeld, event: eventType ? { eventType, eventKeyAction: KEY_DOWN } : null };
    },
    release(kind: string): RemoteKeyEvent | null {
      const wasHeld = held.get(kind);
      if (wasHeld === undefined) return null;
      held.delete(kind);
      return { eventType: (wasHeld && HELD_KINDS[kind]) || kind, eventKeyAction: KEY_UP };
    },
    reset: () => held.clear(),
  };
}
