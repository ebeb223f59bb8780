/** Where a card, an action or a notice leads. */
export interface NavTarget {
  /** A route name. */
  name: string;
  params?: Readonly<Record<string, unknown>>;
  extra?: Readonly<Record<string, unknown>>;
}
