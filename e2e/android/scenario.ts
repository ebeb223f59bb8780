/*
 * Gives tests a start function that runs the built application on a device of its own against the
 * test's service. It turns the options into settings for an engine, wraps the engine in an
 * application, lets the test prepare it, and only then starts it. A test may start several
 * applications, and once its body is over the report of each one must be empty.
 */
import { readdirSync } from "node:fs";
import { expect } from "@playwright/test";
import type { Locale } from "vyx-common/brand";
import config from "../../app.config";
import { BUILT_API_HOST, BUILT_MEDIA_HOST } from "../../service/built-hosts";
import { serviceTest } from "../service";
import { type AndroidApplication, createApplication } from "./application";
import type { DeviceSettings } from "./device/host";
import { startEngine } from "./engine";

const WINDOW = { tv: { width: 960, height: 540 }, phone: { width: 390, height: 844 } } as const;
const LANGUAGES = { en: "en-US", ar: "ar-AE" } as const;

const BUNDLES = {
  /** What a television gets. */
  release: ".run/android",
  /** The same with React's own checks. */
  development: ".run/android-development",
};

function scriptIn(build: string): string {
  // The name of the script isn't fixed, so it is found by its ending. The build has to exist
  // already.
  const folder = `${build}/_expo/static/js/android`;
  return `${folder}/${readdirSync(folder).find((name) => name.endsWith(".js"))}`;
}

interface StartOptions {
  device: DeviceSettings["kind"];
  locale?: Locale;
  bundle?: keyof typeof BUNDLES;
  /** The address that opens the application. */
  link?: string;
  /** Settings of the build that are to differ. */
  build?: Record<string, unknown>;
  /** Starts on the device of this one, which has ended, with all that it kept. */
  after?: AndroidApplication;
  /** Before the application's first line. */
  prepare?(application: AndroidApplication): void;
}

interface Fixtures {
  /** Starts the application on a device of its own. */
  start(options: StartOptions): Promise<AndroidApplication>;
}

export const test = serviceTest.extend<Fixtures>({
  start: async ({ service }, use) => {
    const started: AndroidApplication[] = [];
    await use(async ({ device, locale = "en", bundle = "release", link = null, build, after, prepare }) => {
      // The build contains fixed hosts, which are replaced by those of this test's service, ports
      // included. The manifest passes through it as text, so that addresses at any depth are
      // reached.
      const withAddresses = (text: string) =>
        text
          .replaceAll(BUILT_API_HOST, new URL(service.apiUrl).host)
          .replaceAll(BUILT_MEDIA_HOST, new URL(service.mediaUrl).host);
      const earlierRun = await service.takeEarlierRun(device);
      // After an earlier application, its stored values and the text direction it asked for take
      // the place of the defaults from "locale". An application that changed to Arabic thus
      // restarts in Arabic although "locale" is "en" again.
      const engine = startEngine({
        settings: {
          ...WINDOW[device],
          kind: device,
          language: LANGUAGES[locale],
          rightToLeft: after?.device.asked.rightToLeft ?? locale === "ar",
          manifest: JSON.parse(
            withAddresses(JSON.stringify({ ...config, extra: { ...config.extra, ...build } })),
          ),
          isDevelopment: bundle === "development",
          link,
          stored: [...(after?.device.stored ?? [["app.locale", locale]]), ...(earlierRun?.stored ?? [])],
          secrets: [...(after?.device.secrets ?? []), ...(earlierRun?.secrets ?? [])],
        },
        bundle: scriptIn(BUNDLES[bundle]),
        withAddresses,
      });
      const application = createApplication(engine);
      started.push(application);
      // Delays, media and the like must be in place before the engine runs, or the first requests
      // would miss them.
      prepare?.(application);
      engine.start();
      return application;
    });
    // Runs after the test's body, also for applications that a later one has replaced. Expected
    // warnings must have been accounted for by then.
    for (const { device } of started) {
      expect(device.report).toEqual({ crashes: [], warnings: [] });
    }
  },
});

export { expect };
