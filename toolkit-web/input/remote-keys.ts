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

export type KeyPress = { edge: "first" } | { edge: "held"; event: RemoteKeyEvent | null };

/**
 * Tells short presses from holds as a TV device does: the first edge of a press emits nothing, each repeat the held
 * kind, and the release the plain kind, or the held one when the key was held. Null for the rest of a press that
 * began elsewhere: in a text field, or before the page had the keyboard.
 */
export function createKeyEdges() {
  const held = new Map<string, boolean>();
  return {
    press(kind: string, isRepeat: boolean): KeyPress | null {
      if (!held.has(kind)) {
        if (isRepeat) return null;
        held.set(kind, false);
        return { edge: "first" };
      }
      held.set(kind, true);
      const eventType = HELD_KINDS[kind];
      return { edge: "held", event: eventType ? { eventType, eventKeyAction: KEY_DOWN } : null };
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
