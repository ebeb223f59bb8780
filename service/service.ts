import { type ContentHost, createContentHost } from "./content/content-host";
import { createHandover, type Handover } from "./control/handover";
import { type Challenges, createChallenges } from "./state/challenges";
import { type ConditionsHolder, createConditions } from "./state/conditions";
import { createSessions, type Sessions } from "./state/sessions";
import type { Store } from "./state/store";

/** Shared state of the endpoints. */
export interface Service {
  store: Store;
  conditions: ConditionsHolder;
  sessions: Sessions;
  challenges: Challenges;
  handover: Handover;
  content: ContentHost;
  now(): number;
}

interface ServiceParts {
  store: Store;
  builtRelease: string;
  mediaHost: string;
  now: () => number;
}

export function createService({ store, builtRelease, mediaHost, now }: ServiceParts): Service {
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
