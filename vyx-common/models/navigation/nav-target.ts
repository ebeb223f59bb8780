import type { RouteName } from "./routes";

/** Where a card, an action or a notice leads. */
export interface NavTarget {
  name: RouteName;
  params?: Readonly<Record<string, unknown>>;
  extra?: Readonly<Record<string, unknown>>;
}
