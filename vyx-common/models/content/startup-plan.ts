import type { Timers } from "../ports";
import type { ContentCheck, ContentStore } from "./content-store";

/** How long a start may wait for the first release check. */
export const STARTUP_CONTENT_BUDGET_MS = 2000;

export interface StartupPlanOptions {
  held: Pick<ContentStore, "freshness" | "check" | "promote">;
  /** Undefined until it is known. */
  connectivity?: boolean;
  clock: Timers;
  budgetMs?: number;
  /** The moment from which the budget counts. */
  startedAt?: number;
}

export type StartupOutcome =
  "fresh" | "offline" | "no-budget" | "budget-missed" | "fetched" | "up-to-date" | "check-failed";

export interface StartupPlan {
  outcome: StartupOutcome;
  waitedMs: number;
  /** Goes on when the start no longer waits for it. */
  check?: Promise<ContentCheck>;
}

export async function planStartup(options: StartupPlanOptions): Promise<StartupPlan> {
  const { held, connectivity, clock, budgetMs = STARTUP_CONTENT_BUDGET_MS } = options;
  const startedAt = options.startedAt ?? clock.now();
  if (held.freshness() === "fresh") return { outcome: "fresh", waitedMs: 0 };
  if (connectivity === false) return { outcome: "offline", waitedMs: 0 };

  const check = held.check();
  if (!connectivity) return { outcome: "offline", waitedMs: 0, check };
  const waitFrom = clock.now();
  // A clock that is set back during the start lengthens no wait.
  const leftMs = Math.min(budgetMs, budgetMs - (waitFrom - startedAt));
  if (leftMs <= 0) return { outcome: "no-budget", waitedMs: 0, check };

  let cancelTimer = () => {};
  const budgetEnd = new Promise<undefined>((resolve) => {
    cancelTimer = clock.after(leftMs, () => resolve(undefined));
  });
  const result = await Promise.race([check, budgetEnd]);
  cancelTimer();
  return { outcome: outcomeOf(result, held), waitedMs: clock.now() - waitFrom, check };
}

function outcomeOf(result: ContentCheck | undefined, held: StartupPlanOptions["held"]): StartupOutcome {
  switch (result?.outcome) {
    case undefined:
      return "budget-missed";
    case "downloaded":
      held.promote();
      return "fetched";
    case "not-modified":
    case "unchanged":
      return "up-to-date";
    default:
      return "check-failed";
  }
}
