import { expect, type Locator, type Page } from "@playwright/test";
import type { Locale } from "vyx-common/brand";
import type { RouteName } from "vyx-common/models/navigation";
import config from "../app.config";
import { BUILT_API_HOST, BUILT_MEDIA_HOST } from "../service/built-hosts";
import { leaveInBrowser } from "./earlier-run";
import { type ServiceControls, serviceTest } from "./service";

export type { ServiceControls };

/** The keyboard's names for the remote control's keys. */
const KEYS = {
  up: "ArrowUp",
  down: "ArrowDown",
  left: "ArrowLeft",
  right: "ArrowRight",
  select: "Enter",
  back: "Escape",
  playPause: " ",
  channelUp: "PageUp",
  channelDown: "PageDown",
} as const;

export type RemoteKey = keyof typeof KEYS | `${number}`;

const keyOf = (key: RemoteKey): string => (key in KEYS ? KEYS[key as keyof typeof KEYS] : key);

const WINDOW = { tv: { width: 1920, height: 1080 }, phone: { width: 390, height: 844 } } as const;

type Device = keyof typeof WINDOW;

interface OpenOptions {
  /** The language of earlier starts. Without it this is the first start, in the device's. */
  locale?: Locale;
  /** Settings of the build that are to differ. */
  build?: Record<string, unknown>;
  /** Whether to wait until the launch screen has given way. */
  started?: boolean;
}

/** Gives the page a build record of its own, as another build would have it. */
async function rebuild(page: Page, { apiUrl, mediaUrl }: ServiceControls, build: Record<string, unknown>) {
  const record = JSON.stringify({ ...config.extra, ...build })
    .replaceAll(BUILT_API_HOST, new URL(apiUrl).host)
    .replaceAll(BUILT_MEDIA_HOST, new URL(mediaUrl).host);
  await page.route(
    (url) => !url.pathname.includes("."),
    async (route) => {
      if (route.request().resourceType() !== "document") return route.fallback();
      const response = await route.fetch();
      const script = `<script type="application/json" id="build-config">${record}</script></head>`;
      await route.fulfill({ response, body: (await response.text()).replace("</head>", script) });
    },
  );
}

/** The application in one browser page, as a television or a phone shows it. */
export function createApplication(page: Page, service: ServiceControls, device: Device) {
  const byId = (testID: string): Locator => page.getByTestId(testID);
  const focused = () => page.locator("*:focus");
  return {
    page,
    byId,
    focused,
    /** The screen of a route, which is visible while it is on top. */
    screen: (route: RouteName): Locator => page.locator(`[data-route="${route}"]`),
    async open(path = "/", { locale, build, started = true }: OpenOptions = {}) {
      await page.setViewportSize(WINDOW[device]);
      const earlierRun = await service.takeEarlierRun(device);
      if (earlierRun) await leaveInBrowser(page, service.clientUrl, earlierRun);
      // What the viewer changes in the scenario stays.
      const keepLanguage = (language: Locale) => {
        localStorage["app.locale"] ??= language;
        localStorage["toolkit.direction"] ??= language === "ar" ? "allowed forced" : "allowed free";
      };
      if (locale) await page.addInitScript(keepLanguage, locale);
      if (build) await rebuild(page, service, build);
      const address = new URL(path, service.clientUrl);
      address.searchParams.set("device", device);
      await page.goto(address.href);
      if (started) await expect(byId("launch")).toBeHidden();
    },
    async press(...keys: RemoteKey[]) {
      for (const key of keys) await page.keyboard.press(keyOf(key));
    },
    /** Holds a key, which then repeats. */
    async hold(key: RemoteKey, repeats: number) {
      for (let count = 0; count <= repeats; count += 1) await page.keyboard.down(keyOf(key));
      await page.keyboard.up(keyOf(key));
    },
    /** Sends the application to the background, or back to the front. */
    setVisibility: (state: "visible" | "hidden") =>
      page.evaluate((visibilityState) => {
        Object.defineProperty(document, "visibilityState", { configurable: true, value: visibilityState });
        document.dispatchEvent(new Event("visibilitychange"));
      }, state),
    expectFocus: (testID: string) => expect(byId(testID)).toBeFocused(),
    /** Back found nothing to go back to. */
    expectLeft: () => expect(page.locator("html[data-app-exited]")).toBeAttached(),
  };
}

export type Application = ReturnType<typeof createApplication>;

/** Starts once, so that the next start knows the configuration that the service has now. */
export async function configure(app: Application, service: ServiceControls, config: Record<string, unknown>) {
  await service.change({ config });
  await app.open();
  const kept = () => app.page.evaluate(() => JSON.parse(localStorage["app.config"] ?? "{}"));
  await expect.poll(kept).toMatchObject(config);
}

interface Fixtures {
  tv: Application;
  phone: Application;
  /** Fails a scenario in which the page threw. */
  pageErrors: Error[];
}

export const test = serviceTest.extend<Fixtures>({
  context: async ({ context, service }, use) => {
    await service.setClock(context);
    await use(context);
  },
  pageErrors: [
    async ({ page }, use) => {
      const errors: Error[] = [];
      page.on("pageerror", (error) => errors.push(error));
      await use(errors);
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
  tv: async ({ page, service }, use) => use(createApplication(page, service, "tv")),
  phone: async ({ page, service }, use) => use(createApplication(page, service, "phone")),
});

export { expect };
