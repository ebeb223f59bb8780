import type { Translate } from "vyx-common/i18n";
import { SEPARATOR } from "vyx-common/models/home";
import type { Plan } from "vyx-common/models/service";

export interface PlanCard {
  plan: Plan | null;
  /** "Full HD · 3 screens at once" */
  features: string | null;
  /** Whether the plan can be changed. */
  purchase: boolean;
}

export function planCard(plan: Plan | undefined, purchase: boolean, t: Translate): PlanCard {
  if (!plan) return { plan: null, features: null, purchase };
  const { quality, maxStreams } = plan;
  const screens = maxStreams === 1 ? t("account.planScreen") : t("account.planScreens", { n: maxStreams });
  return { plan, features: `${quality}${SEPARATOR}${screens}`, purchase };
}
