import type { Animations } from "./animations";
import type { Clock } from "./clock";
import type { DeviceSettings } from "./host";
import { lenientModule } from "./lenient-module";
import type { Reporter } from "./report";
import type { ViewTree } from "./view-tree";

interface ReportedException {
  message: string;
  isFatal: boolean;
  stack?: readonly { methodName?: string; lineNumber?: number }[];
}

export interface ReactNativeModulesOptions {
  settings: DeviceSettings;
  clock: Clock;
  reporter: Reporter;
  views: ViewTree;
  animations: Animations;
  insets: { top: number; bottom: number; left: number; right: number };
  /** The application's requests to the system. */
  asked: { exits: number; rightToLeft: boolean; opened: string[]; shared: unknown[] };
}

const FRAMES_SHOWN = 8;

/** Modules whose calls need no result here. */
const SILENT_MODULES = [
  "DevLoadingView",
  "DevMenu",
  "DevSettings",
  "DialogManagerAndroid",
  "FileReaderModule",
  "HeadlessJsTaskSupport",
  "ImageLoader",
  "KeyboardObserver",
  "LogBox",
  "Networking",
  "RNSModule",
  "RNSVGRenderableModule",
  "RNSVGSvgViewModule",
  "SoundManager",
  "WebSocketModule",
];

const withConstants = (constants: object, operations: object = {}) => ({
  ...constants,
  getConstants: () => constants,
  ...operations,
});

/** React Native's own modules and those of the libraries that came before Expo's. */
export function installReactNativeModules(options: ReactNativeModulesOptions) {
  const { settings, clock, reporter, views, animations, insets, asked } = options;
  const { width, height, isDevelopment } = settings;
  const isTV = settings.kind === "tv";
  const screen = { width: width * 2, height: height * 2, scale: 2, fontScale: 1, densityDpi: 320 };
  const { soon } = clock;

  function reportException({ message, isFatal, stack = [] }: ReportedException) {
    const frames = stack
      .slice(0, FRAMES_SHOWN)
      .map((frame) => `\n    ${frame.methodName}:${frame.lineNumber}`);
    if (isFatal) reporter.crash(message + frames.join(""));
    else reporter.warn(message);
  }

  const modules: Record<string, object> = {
    PlatformConstants: withConstants({
      isTesting: false,
      reactNativeVersion: { major: 0, minor: 86, patch: 0 },
      Version: 34,
      Release: "14",
      Model: "Simulated",
      uiMode: isTV ? "tv" : "normal",
    }),
    DeviceInfo: withConstants({
      Dimensions: { windowPhysicalPixels: screen, screenPhysicalPixels: screen },
      isEdgeToEdge: true,
    }),
    SourceCode: withConstants({
      scriptURL: isDevelopment
        ? "http://localhost:8081/index.bundle?platform=android&dev=true"
        : "assets://index.android.bundle",
    }),
    I18nManager: withConstants(
      { isRTL: settings.rightToLeft, doLeftAndRightSwapInRTL: true, localeIdentifier: settings.language },
      {
        allowRTL() {},
        forceRTL(rightToLeft: boolean) {
          asked.rightToLeft = rightToLeft;
        },
      },
    ),
    AppState: withConstants(
      { initialAppState: "active" },
      {
        getCurrentAppState: (done: (state: object) => void) =>
          clock.after(0, () => done({ app_state: "active" })),
      },
    ),
    StatusBarManager: withConstants({ HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
    AccessibilityInfo: {
      isReduceMotionEnabled: (done: (on: boolean) => void) => clock.after(0, () => done(false)),
      isTouchExplorationEnabled: (done: (on: boolean) => void) => clock.after(0, () => done(false)),
    },
    Appearance: { getColorScheme: () => "dark" },
    IntentAndroid: {
      getInitialURL: () => soon(settings.link),
      openURL: (url: string) => soon(void asked.opened.push(url)),
    },
    DeviceEventManager: {
      invokeDefaultBackPressHandler() {
        asked.exits += 1;
      },
    },
    ExceptionsManager: { reportException },
    NativeMicrotasksCxx: {
      queueMicrotask: (task: () => void) => void Promise.resolve().then(() => reporter.guard(task)),
    },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (task: (deadline: object) => void) =>
        clock.after(1, () => task({ didTimeout: false, timeRemaining: () => 40 })),
      cancelIdleCallback: clock.cancel,
    },
    NativeDOMCxx: views.domModule,
    NativeAnimatedModule: animations,
    RNCNetInfo: {
      getCurrentState: () =>
        soon({ type: "wifi", isConnected: true, isInternetReachable: true, details: {} }),
    },
    RNCSafeAreaContext: withConstants({
      initialWindowMetrics: { insets, frame: { x: 0, y: 0, width, height } },
    }),
    BlobModule: withConstants({ BLOB_URI_SCHEME: "content", BLOB_URI_HOST: null }),
    ShareModule: {
      share(content: unknown) {
        asked.shared.push(content);
        return soon({ action: "sharedAction" });
      },
    },
    ...Object.fromEntries(SILENT_MODULES.map((name) => [name, withConstants({})])),
  };

  const wrapped = new Map<string, object>();
  const nativeModuleProxy = new Proxy(
    {},
    {
      get(_target, name: string) {
        const module = modules[name];
        if (module && !wrapped.has(name)) wrapped.set(name, lenientModule(module, soon));
        return wrapped.get(name);
      },
    },
  );
  Object.assign(globalThis, {
    nativeModuleProxy,
    RN$Bridgeless: true,
    RN$LegacyInterop_UIManager_getConstants: () => ({
      ViewManagerNames: [],
      LazyViewManagersEnabled: true,
      AccessibilityEventTypes: { typeWindowStateChanged: 32, typeViewFocused: 8, typeViewClicked: 1 },
    }),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => null,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
  });
}
