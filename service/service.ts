import type { ContentHost } from "./content/content-host";
import type { Handover } from "./control/handover";
import type { Challenges } from "./state/challenges";
import type { ConditionsHolder } from "./state/conditions";
import type { Sessions } from "./state/sessions";
import type { Store } from "./state/store";

/** What the endpoints work on. A reset makes it anew. */
export interface Service {
  store: Store;
  conditions: ConditionsHolder;
  sessions: Sessions;
  challenges: Challenges;
  handover: Handover;
  content: ContentHost;
  now(): number;
}
