import { type BrowserContext, test as base } from "@playwright/test";
import type { AnswerRule } from "../service/control/answer-rules";
import type { LoggedRequest } from "../service/control/request-log";
import type { ServiceOptions } from "../service/options";
import { type RunningService, startService } from "../service/start";
import { setDate } from "./date";
import { type EarlierRun, earlierRunOf } from "./earlier-run";
import { eveningOf } from "./guide-time";

const DAY_MS = 86_400_000;

const realNow = Date.now;
let aheadMs = 0;
setDate(() => realNow() + aheadMs);

/** Whenever scenarios run, each begins on the next evening: then the guide has the same programmes. */
function beginEvening() {
  const now = realNow();
  aheadMs = (eveningOf(now) - now + DAY_MS) % DAY_MS;
}

/** A worker's own service and what a scenario may change in it. */
function createControls({ apiUrl, clientUrl, mediaUrl }: RunningService) {
  let nextViewer: { identifier: string; profileId: string | null } | null = null;

  async function control(method: string, path: string, body?: unknown, headers?: Record<string, string>) {
    const response = await fetch(`${apiUrl}/control/${path}`, {
      method,
      headers: { "content-type": "application/json", ...headers },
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
    /** Gives the pages of a browser the time of the scenario. */
    setClock: (context: BrowserContext) =>
      context.addInitScript(`{ const now = Date.now; (${setDate})(() => now() + ${aheadMs}); }`),
    reset: (): Promise<void> => control("POST", "reset"),
    /** The next application to open is signed in since an earlier run; without a profile it has to choose one. */
    async signIn(profileId: string | null = "prf_layla", identifier = "viewer@example.com") {
      nextViewer = { identifier, profileId };
    },
    /** What that run left on the device; null on a guest's. */
    async takeEarlierRun(device: "tv" | "phone"): Promise<EarlierRun | null> {
      const viewer = nextViewer;
      nextViewer = null;
      const platform = device === "tv" ? "android_tv" : "android";
      return (
        viewer && earlierRunOf(await control("POST", "sign-in", viewer, { "x-client-platform": platform }))
      );
    },
    /** The service refuses every access token that it has issued. */
    revokeAccessTokens: (): Promise<void> => control("DELETE", "access-tokens"),
    /** Sets the rules whose responses replace the service's own. The first that matches a request applies. */
    answer: (...rules: Partial<AnswerRule>[]): Promise<void> => control("PUT", "answers", rules),
    change: (state: Record<string, unknown>): Promise<void> => control("PATCH", "state", state),
    requests: (): Promise<LoggedRequest[]> => control("GET", "requests"),
    forgetRequests: (): Promise<void> => control("DELETE", "requests"),
  };
}

export type ServiceControls = ReturnType<typeof createControls>;

interface WorkerFixtures {
  /** What the service has in place of the sample and its client. */
  serviceOptions: ServiceOptions;
  running: RunningService;
}

/** Scenarios of which each worker has a service of its own. */
export const serviceTest = base.extend<{ service: ServiceControls }, WorkerFixtures>({
  serviceOptions: [{}, { scope: "worker", option: true }],
  running: [
    async ({ serviceOptions }, use) => {
      const running = await startService({
        apiPort: 0,
        mediaPort: 0,
        clientPort: 0,
        clientDir: process.env.CLIENT_DIR,
        ...serviceOptions,
      });
      await use(running);
      await running.stop();
    },
    { scope: "worker" },
  ],
  service: async ({ running }, use) => {
    beginEvening();
    const service = createControls(running);
    await service.reset();
    await use(service);
  },
});
