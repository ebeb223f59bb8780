import { test as base, expect, type Locator, type Page } from "@playwright/test";
import type { Locale } from "vyx-common/brand";
import type { RouteName } from "vyx-common/models/navigation";
import config from "../app.config";
import { BUILT_API_HOST, BUILT_MEDIA_HOST } from "../service/built-hosts";
import type { AnswerRule } from "../service/control/answer-rules";
import type { LoggedRequest } from "../service/control/request-log";
import { type RunningService, startService } from "../service/start";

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

/** A worker's own service and what a scenario may change in it. */
function createControls({ apiUrl, clientUrl, mediaUrl }: RunningService) {
  async function control(method: string, path: string, body?: unknown) {
    const response = await fetch(`${apiUrl}/control/${path}`, {
      method,
      headers: { "content-type": "application/json" },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const text = await response.text();
    if (!response.ok) throw new Error(`${method} /control/${path}: ${response.status} ${text}`);
    return text ? JSON.parse(text) : undefined;
  }
  return {
    apiUrl,
    clientUrl,
    mediaUrl,
    reset: (): Promise<void> => control("POST", "reset"),
    /** The next device that asks who is there is signed in; without a profile it has to choose one. */
    signIn: (profileId: string | null = "prf_layla", identifier = "viewer@example.com"): Promise<void> =>
      control("POST", "sign-in", { identifier, profileId, handOver: true }),
    /** The service takes no access token any more that it gave so far. */
    revokeAccessTokens: (): Promise<void> => control("DELETE", "access-tokens"),
    /** In place of the service's own answers. The first rule that fits decides. */
    answer: (...rules: Partial<AnswerRule>[]): Promise<void> => control("PUT", "answers", rules),
    change: (state: Record<string, unknown>): Promise<void> => control("PATCH", "state", state),
    requests: (): Promise<LoggedRequest[]> => control("GET", "requests"),
    forgetRequests: (): Promise<void> => control("DELETE", "requests"),
  };
}

export type ServiceControls = ReturnType<typeof createControls>;

interface OpenOptions {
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
    async open(path = "/", { locale = "en", build, started = true }: OpenOptions = {}) {
      await page.setViewportSize(WINDOW[device]);
      // What a device would have kept from an earlier start. The scenario's own changes stay.
      await page.addInitScript((language) => {
        localStorage["app.locale"] ??= language;
        localStorage["toolkit.direction"] ??= language === "ar" ? "allowed forced" : "allowed free";
      }, locale);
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
    expectFocus: (testID: string) => expect(byId(testID)).toBeFocused(),
    /** Back found nothing to go back to. */
    expectLeft: () => expect(page.locator("html[data-app-exited]")).toBeAttached(),
  };
}

export type Application = ReturnType<typeof createApplication>;

interface Fixtures {
  service: ServiceControls;
  tv: Application;
  phone: Application;
  /** Fails a scenario in which the page threw. */
  pageErrors: Error[];
}

export const test = base.extend<Fixtures, { running: RunningService }>({
  running: [
    // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the fixture's needs from this pattern.
    async ({}, use) => {
      const running = await startService({
        apiPort: 0,
        mediaPort: 0,
        clientPort: 0,
        clientDir: process.env.CLIENT_DIR,
      });
      await use(running);
      await running.stop();
    },
    { scope: "worker" },
  ],
  service: async ({ running }, use) => {
    const service = createControls(running);
    await service.reset();
    await use(service);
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
