/*
 * Builds the object that Expo's JavaScript finds as the global `expo`, and puts it in place. The
 * shared object classes are made first, because the fetch, video and file modules receive them.
 * Every module then passes through `lenientModule` on its way into `expo.modules`. The caller's
 * maps and lists are handed on uncopied, so what the application stores or plays shows up in them.
 */
import type { Clock } from "./clock";
import { createExpoFetch, type Network } from "./expo-fetch";
import { createFileSystem, createKeyValueDatabase, createSecureStore } from "./expo-storage";
import { createExpoVideo, type Media, type VideoPlayer } from "./expo-video";
import type { Host } from "./host";
import { lenientModule } from "./lenient-module";
import type { Reporter } from "./report";
import { createSharedObjectClasses } from "./shared-object";
import type { ViewTree } from "./view-tree";

export interface ExpoModulesOptions {
  host: Host;
  clock: Clock;
  reporter: Reporter;
  views: ViewTree;
  network: Network;
  players: VideoPlayer[];
  media: Map<string, Media>;
  stored: Map<string, string>;
  secrets: Map<string, string>;
  /** Called when the application reloads itself. */
  onReload(reason: string): void;
}

/**
 * `asAttributes("player", "colors")` gives `{ player: true, colors: true }`.
 */
const asAttributes = (...names: string[]) => Object.fromEntries(names.map((name) => [name, true]));

export function installExpoModules(options: ExpoModulesOptions) {
  const { host, clock, reporter, views, network, players, media, stored, secrets } = options;
  const { soon } = clock;
  const classes = createSharedObjectClasses(reporter);
  const fonts: string[] = [];
  let uuids = 0;

  const randomUUID = () => {
    uuids += 1;
    // Counting keeps the ids the same from run to run: the first ends in 000000000001. The fixed 4
    // and 8 give them the form of a version 4 UUID.
    return `00000000-0000-4000-8000-${String(uuids).padStart(12, "0")}`;
  };

  const modules: Record<string, object> = {
    ExpoAsset: { downloadAsync: (url: string) => soon(`file:///cache/${url}`) },
    ExpoCrypto: {
      randomUUID,
      // The hash goes into the caller's array, and `set` throws if that is too short for it.
      digest: (_algorithm: string, output: Uint8Array, data: Uint8Array) => output.set(host.sha256(data)),
      // The array cuts each number to a whole byte, so 200.7 becomes 200.
      getRandomValues: (values: Uint8Array) => values.set(Array.from(values, () => Math.random() * 256)),
    },
    ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
    ExpoFetchModule: createExpoFetch({ host, clock, network, classes }),
    ExpoFontLoader: {
      getLoadedFonts: () => fonts,
      // `void` drops the new length that `push` returns.
      loadAsync: (name: string) => soon(void fonts.push(name)),
    },
    ExpoFontUtils: {},
    ExpoHaptics: {},
    ExpoKeepAwake: {},
    ExpoLinearGradient: {},
    ExpoLocalization: { getLocales: () => [{ languageTag: host.settings.language }] },
    ExpoSecureStore: createSecureStore(clock, secrets),
    ExpoSplashScreen: {},
    ExpoSQLite: createKeyValueDatabase(clock, stored),
    ExpoVideo: createExpoVideo({ clock, views, classes, players, media }),
    FileSystem: createFileSystem(clock, classes),
  };
  const expo = {
    ...classes,
    uuidv4: randomUUID,
    modules: {
      ExponentConstants: { manifest: JSON.stringify(host.settings.manifest), executionEnvironment: "bare" },
      ...Object.fromEntries(
        Object.entries(modules).map(([name, module]) => [name, lenientModule(module, soon)]),
      ),
    },
    getViewConfig: () => ({
      validAttributes: asAttributes("player", "contentFit", "colors", "locations", "startPoint", "endPoint"),
      directEventTypes: { topFirstFrameRender: { registrationName: "onFirstFrameRender" } },
    }),
    // `onReload` has run by the time `soon` is called, which only delays the answer.
    reloadAppAsync: (reason: string) => soon(options.onReload(reason)),
  };
  Object.assign(globalThis, { expo });
}
