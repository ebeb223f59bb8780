import type { Clock } from "./clock";
import type { Focus } from "./focus";
import type { EmitNativeEvent } from "./native-events";
import type { ViewNode, ViewTree } from "./view-tree";

const DIRECTIONS_AND_SELECT = ["up", "down", "left", "right", "select"] as const;
const MEDIA_KEYS = ["playPause", "fastForward", "rewind", "channelUp", "channelDown"] as const;

/** Without a held kind. */
const PLAIN_MEDIA_KEYS = ["play", "pause", "stop", "previous", "next"] as const;

export type RemoteKey =
  | (typeof DIRECTIONS_AND_SELECT)[number]
  | (typeof MEDIA_KEYS)[number]
  | (typeof PLAIN_MEDIA_KEYS)[number]
  | "back"
  | `${number}`;

const KEY_DOWN = 0;
const KEY_UP = 1;
type KeyAction = typeof KEY_DOWN | typeof KEY_UP;

const LONG_PRESS_MS = 300;
const PRESS_MS = 100;
const FIRST_REPEAT_MS = 500;
const REPEAT_MS = 50;

const HELD: readonly string[] = [...DIRECTIONS_AND_SELECT, ...MEDIA_KEYS];
const heldKind = (key: RemoteKey) =>
  HELD.includes(key) ? `long${key[0]?.toUpperCase()}${key.slice(1)}` : undefined;

/** The application's activity consumes them (`scripts/prebuild/main-activity.ts`), so the system keeps them to itself. */
const CONSUMED: readonly string[] = ["playPause", "fastForward", "rewind", "stop", "previous", "next"];

/** The events that React Native's `ReactAndroidHWInputDeviceHelper` makes of a device's keys. */
function createKeyEvents(clock: Clock, emit: (eventType: string | undefined, action: KeyAction) => void) {
  let lastDownAt = 0;
  let isHeld = false;
  let isHoldTold = false;
  const isLong = () => lastDownAt !== 0 && clock.now() - lastDownAt > LONG_PRESS_MS;

  return (key: RemoteKey, action: KeyAction) => {
    const isWatched = (DIRECTIONS_AND_SELECT as readonly string[]).includes(key);
    if (action === KEY_DOWN && isWatched) {
      if (lastDownAt === 0) lastDownAt = clock.now();
      else if (isLong()) isHeld = true;
    }
    if (action === KEY_UP || !isHeld || isLong()) {
      if (!isHeld) emit(key, action);
      else {
        if (!isHoldTold || action === KEY_UP) emit(heldKind(key), action);
        isHoldTold = true;
        lastDownAt = clock.now();
      }
    }
    if (action === KEY_UP && isWatched) {
      lastDownAt = 0;
      isHeld = false;
      isHoldTold = false;
    }
  };
}

export interface RemoteControlOptions {
  clock: Clock;
  views: ViewTree;
  focus: Focus;
  emit: EmitNativeEvent;
  /** Given the media keys that nobody consumed. */
  onMediaKey(key: RemoteKey): void;
}

export function createRemoteControl({ clock, views, focus, emit, onMediaKey }: RemoteControlOptions) {
  const tellKey = createKeyEvents(clock, (eventType, eventKeyAction) => {
    if (eventType) emit("onHWKeyEvent", { eventType, eventKeyAction, tag: focus.focused()?.tag ?? -1 });
  });

  function tellFocused(name: "topPressIn" | "topPressOut") {
    const control = focus.focused();
    if (control) views.emit(control, name);
  }

  function down(key: RemoteKey, isRepeat: boolean) {
    tellKey(key, KEY_DOWN);
    if (key === "select" && !isRepeat) tellFocused("topPressIn");
    if (!isRepeat && !CONSUMED.includes(key)) onMediaKey(key);
  }

  function up(key: RemoteKey) {
    if (key === "back") {
      // A dialog has a window of its own, to which the key goes.
      const dialog = views.shown().findLast(({ type }) => type === "RCTModalHostView");
      if (dialog) views.emit(dialog, "topRequestClose");
      else emit("hardwareBackPress");
      return;
    }
    tellKey(key, KEY_UP);
    if (key === "select") tellFocused("topPressOut");
  }

  return {
    /** Key-down of a direction key, without the focus search. */
    moveFocus(to: ViewNode) {
      emit("onHWKeyEvent", { eventType: "down", eventKeyAction: KEY_DOWN, tag: focus.focused()?.tag ?? -1 });
      focus.request(to);
    },
    async press(key: RemoteKey) {
      down(key, false);
      await clock.pass(PRESS_MS);
      up(key);
    },
    async hold(key: RemoteKey, ms: number) {
      down(key, false);
      await clock.pass(FIRST_REPEAT_MS);
      for (let held = FIRST_REPEAT_MS; held < ms; held += REPEAT_MS) {
        down(key, true);
        await clock.pass(REPEAT_MS);
      }
      up(key);
    },
  };
}
