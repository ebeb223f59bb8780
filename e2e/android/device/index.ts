/*
 * Puts the device together when the script is loaded, then offers it to a scenario as the global
 * `device`. The order matters: the clock and the views come before what is built on them, and the
 * native modules are installed before `start` can run the application. The maps, lists and
 * counters made here are shared between those modules and `device`, so a scenario can prepare them
 * and see what the application did.
 */
import { createAnimations } from "./animations";
import { createClock, installClock } from "./clock";
import type { Network } from "./expo-fetch";
import { installExpoModules } from "./expo-modules";
import type { Media, VideoPlayer } from "./expo-video";
import { createFocus } from "./focus";
import { createKeyboard } from "./keyboard";
import { createNativeEvents } from "./native-events";
import { installReactNativeModules } from "./react-native-modules";
import { createRemoteControl, type RemoteKey } from "./remote-control";
import { createReport } from "./report";
import { createScrolling } from "./scrolling";
import { startViewEvents } from "./view-events";
import { createViewTree, viewsUnder } from "./view-tree";

const { host } = globalThis;
const { settings } = host;
const size = { width: settings.width, height: settings.height };
const isTV = settings.kind === "tv";
const insets = isTV ? { top: 0, bottom: 0 } : { top: 24, bottom: 24 };
const sides = { ...insets, left: 0, right: 0 };

const reporter = createReport();
const clock = createClock(host.startedAtMs, host.idle, reporter.guard);
installClock(clock);
Object.assign(globalThis, {
  // Hermes has it, the engine's bare context doesn't.
  TextEncoder: class {
    /**
     * The copy is an array of this context's own `Uint8Array`, wherever the host's bytes were
     * made, so `instanceof` holds for it.
     */
    encode = (text: string) => Uint8Array.from(host.encode(text));
  },
});

const views = createViewTree({ clock, reporter, size });
const emit = createNativeEvents(reporter);
const keyboard = createKeyboard(emit, size);
const focus = createFocus({
  isTV,
  clock,
  views,
  // A move of focus reports nothing first and then the new control. The keyboard hears of both
  // from the clock, after the change itself, and on a television of neither.
  onChange: (focused) => !isTV && clock.after(0, () => keyboard.follow(focused)),
});
startViewEvents({ isTV, clock, views, focus, size, insets: sides });

const players: VideoPlayer[] = [];
const media = new Map<string, Media>();
const network: Network = { isOffline: false, delays: new Map(), received: [] };
/**
 * The copy keeps what the application writes out of the settings. If a key occurs twice, the last
 * value counts.
 */
const mapOf = (entries: Iterable<readonly [string, string]>) =>
  new Map(Array.from(entries, ([key, value]): [string, string] => [key, value]));
const stored = mapOf(settings.stored);
const secrets = mapOf(settings.secrets);
const asked = {
  exits: 0,
  rightToLeft: settings.rightToLeft,
  opened: [] as string[],
  shared: [] as unknown[],
  reloads: [] as string[],
};

installReactNativeModules({
  settings,
  clock,
  reporter,
  views,
  animations: createAnimations(clock),
  insets: sides,
  asked,
});
installExpoModules({
  host,
  clock,
  reporter,
  views,
  network,
  players,
  media,
  stored,
  secrets,
  // The reason is only noted, and the application runs on.
  onReload: (reason) => void asked.reloads.push(reason),
});

/** The media session of the player that was made last, which the system hands what nobody consumed. */
function toMediaSession(key: RemoteKey) {
  // A released player has to be passed over, since reading its `state` throws. One that never
  // loaded anything has nothing to control.
  const player = players.findLast(({ isReleased, loads }) => !isReleased && loads.length > 0);
  if (!player) return;
  // What counts is whether play is wanted, not whether the picture moves: during loading,
  // `playPause` pauses a player that was told to play.
  const isPlay = key === "play" || (key === "playPause" && !player.state.isPlayWanted);
  if (isPlay) player.resume();
  else if (key === "pause" || key === "playPause") player.pause();
  // These keys have the names of the player's methods.
  if (key === "stop" || key === "previous" || key === "next") player[key]();
  if (key === "fastForward") player.seekBy(15);
  // `seekBy` stops at the start: from second 3, this goes to 0 and not to -2.
  if (key === "rewind") player.seekBy(-5);
}

interface ReactNative {
  RN$AppRegistry: { runApplication(name: string, parameters: object): void };
  RN$stopSurface(rootTag: number): void;
}

let rootTag = 1;

function startSurface() {
  // Looked up at each start and not on load, because React Native's JavaScript sets it when the
  // application's script runs.
  const { RN$AppRegistry } = globalThis as unknown as ReactNative;
  RN$AppRegistry.runApplication("main", { rootTag, initialProps: {}, fabric: true });
}

/** What a scenario does with the device and sees of it. */
const device = {
  clock,
  views,
  viewsUnder,
  focus,
  scrolling: createScrolling(views, settings.rightToLeft),
  remote: createRemoteControl({ clock, views, focus, emit, onMediaKey: toMediaSession }),
  emit,
  keyboard,
  players,
  media,
  network,
  stored,
  secrets,
  asked,
  report: reporter.report,
  start: startSurface,
  /** Another application opens an address. The activity keeps it as the one that it was opened with. */
  openLink(link: string) {
    // This is the host's own settings object, which the React Native modules were given as well.
    // The event tells an application that is already running.
    settings.link = link;
    emit("url", { url: link });
  },
  /** As Android does after some changes to the device. The activity's own code then drops the link. */
  recreateActivity() {
    // The old surface has to be stopped while `rootTag` still names it.
    (globalThis as unknown as ReactNative).RN$stopSurface(rootTag);
    settings.link = null;
    // Each new surface gets a tag of its own: 1, then 11, then 21.
    rootTag += 10;
    startSurface();
  },
};

export type Device = typeof device;

Object.assign(globalThis, { device });
