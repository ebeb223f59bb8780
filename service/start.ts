import { existsSync, readFileSync } from "node:fs";
import type { RequestListener } from "node:http";
import { adRoutes, beaconControls } from "./ads/ad-routes";
import { createBeaconLog } from "./ads/beacon-log";
import { createApiRouter } from "./api/api-router";
import { BUILT_API_HOST, BUILT_MEDIA_HOST } from "./built-hosts";
import { createClientHost } from "./client/client-host";
import { createAnswerRules } from "./control/answer-rules";
import { createControlExchange } from "./control/control-exchange";
import { controlRoutes } from "./control/control-routes";
import { createRequestLog } from "./control/request-log";
import { createExchange } from "./http/exchange";
import { type Listening, listen } from "./http/listen";
import { reachedMedia } from "./http/reached-media";
import { createRouter, type Handler } from "./http/router";
import { mediaRoutes } from "./media/media-routes";
import type { ServiceOptions } from "./options";
import { createService } from "./service";
import { createStore } from "./state/store";

export interface RunningService {
  apiUrl: string;
  mediaUrl: string;
  /** Empty where the service has no client. */
  clientUrl: string;
  stop(): Promise<void>;
}

export async function startService({
  apiPort = 3190,
  mediaPort = 5190,
  clientPort = 8190,
  clientDir = ".run/client",
  noClient = false,
  releaseFile = ".run/content/release.json",
  mediaDir = ".run/media",
  stateFile,
  now = Date.now,
}: ServiceOptions = {}): Promise<RunningService> {
  if (!existsSync(releaseFile)) throw new Error(`No content release at ${releaseFile}: run content/build.ts`);
  const builtRelease = readFileSync(releaseFile, "utf8");
  const store = createStore(stateFile);
  const log = createRequestLog();
  const rules = createAnswerRules();
  const beacons = createBeaconLog();

  const servers: Listening[] = [];
  const close = () => Promise.all(servers.map((server) => server.close()));
  async function serve(port: number, listener: RequestListener): Promise<string> {
    const server = await listen(port, listener);
    servers.push(server);
    return `localhost:${server.port}`;
  }

  try {
    const mediaRouter = createRouter(mediaRoutes(mediaDir, now), adRoutes(mediaDir, beacons, now));
    const mediaHost = await serve(mediaPort, createExchange({ route: mediaRouter, log, rules, now }));

    const parts = { store, builtRelease, mediaHost, now };
    let service = createService(parts);
    let apiRouter = createApiRouter(service);
    const controls = controlRoutes({
      service: () => service,
      log,
      rules,
      reset() {
        store.reset();
        log.clear();
        beacons.clear();
        rules.set([]);
        service = createService(parts);
        apiRouter = createApiRouter(service);
      },
    });
    const api = createExchange({
      route(method, path) {
        const match = apiRouter(method, path);
        if (!match) return null;
        const handler: Handler = async (call) => reachedMedia(await match.handler(call), call, mediaHost);
        return { ...match, handler };
      },
      log,
      rules,
      now,
      answered: store.changed,
    });
    const controlRouter = createRouter(controls, beaconControls(beacons));
    const apiHost = await serve(apiPort, createControlExchange(controlRouter, api));

    const hosts = { [BUILT_API_HOST]: apiHost, [BUILT_MEDIA_HOST]: mediaHost };
    const clientHost = !noClient && (await serve(clientPort, createClientHost({ clientDir, hosts })));

    return {
      apiUrl: `http://${apiHost}`,
      mediaUrl: `http://${mediaHost}`,
      clientUrl: clientHost ? `http://${clientHost}/` : "",
      async stop() {
        await close();
        store.save();
      },
    };
  } catch (error) {
    await close();
    throw error;
  }
}
