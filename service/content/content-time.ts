import type { Service } from "../service";

/** The moment that screens, guide and matches show. */
export const contentNow = ({ conditions, now }: Pick<Service, "conditions" | "now">) =>
  conditions.current.guideNow ? Date.parse(conditions.current.guideNow) : now();
