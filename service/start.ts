import { existsSync, readFileSync } from "node:fs";
import { createApiRouter } from "./api/api-router";
import { BUILT_API_HOST, BUILT_MEDIA_HOST } from "./built-hosts";
import { createClientHost } from "./client/client-host";
import { createContentHost } from "./content/content-host";
import { createAnswerRules } from "./control/answer-rules";
import { createControlExchange } from "./control/control-exchange";
import { controlRoutes } from "./control/control-routes";
import { createHandover } from "./control/handover";
import { createRequestLog } from "./control/request-log";
import { createExchange } from "./http/exchange";
import { listen } from "./http/listen";
import { createRouter } from "./http/router";
import { mediaRoutes } from "./media/media-routes";
import type { ServiceOptions } from "./options";
import type { Service } from "./service";
import { createChallenges } from "./state/challenges";
import { createConditions } from "./state/conditions";
import { createSessions } from "./state/sessions";
import { createStore } from "./state/store";

export interface RunningService {
  apiUrl: string;
  mediaUrl: string;
  clientUrl: string;
  stop(): Promise<void>;
}

export async function startService(options: ServiceOptions = {}): Promise<RunningService> {
  const {
    apiPort = 3190,
    mediaPort = 5190,
    clientPort = 8190,
    clientDir = ".run/client",
    releaseFile = ".run/content/release.json",
    mediaDir = ".run/media",
  } = options;
  if (!existsSync(releaseFile)) throw new Error(`No content release at ${releaseFile}: run content/build.ts`);
  const builtRelease = readFileSync(releaseFile, "utf8");
  const now = options.now ?? Date.now;
  const store = createStore(options.stateFile);
  const log = createRequestLog();
  const rules = createAnswerRules();

  const media = await listen(
    mediaPort,
    createExchange({ route: createRouter(mediaRoutes(mediaDir)), log, rules }),
  );
  const mediaHost = `localhost:${media.port}`;

  function createService(): Service {
    const conditions = createConditions();
    const sessions = createSessions(store, conditions, now);
    return {
      store,
      conditions,
      sessions,
      challenges: createChallenges(now),
      handover: createHandover(sessions),
      content: createContentHost(builtRelease, mediaHost, conditions),
      now,
    };
  }

  let service = createService();
  let route = createApiRouter(service);
  const controls = controlRoutes({
    service: () => service,
    log,
    rules,
    reset() {
      store.reset();
      log.clear();
      rules.set([]);
      service = createService();
      route = createApiRouter(service);
    },
  });
  const exchange = createExchange({
    route: (method, path) => route(method, path),
    log,
    rules,
    answered: store.changed,
  });
  const api = await listen(apiPort, createControlExchange(createRouter(controls), exchange));
  const apiHost = `localhost:${api.port}`;
  const hosts = { [BUILT_API_HOST]: apiHost, [BUILT_MEDIA_HOST]: mediaHost };
  const client = await listen(clientPort, createClientHost({ clientDir, hosts }));

  return {
    apiUrl: `http://${apiHost}`,
    mediaUrl: `http://${mediaHost}`,
    clientUrl: `http://localhost:${client.port}/`,
    async stop() {
      await Promise.all([client.close(), api.close(), media.close()]);
      store.save();
    },
  };
}
