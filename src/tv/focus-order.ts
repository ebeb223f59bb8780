import {
  type FocusDeclaration,
  focusOrderProblem,
  LINK_DIRECTIONS,
  type LinkDirection,
  type LinkTarget,
  parseLink,
} from "./focus-order-problem";
import { preferredFocus } from "./focus-request";
import type { FocusView } from "./focus-target";

/** An item's place among several, or its row and column as in "2.5". */
export type FocusIndex = number | string;

/** Spread onto the focusable view of a target. */
export interface FocusTargetProps {
  testID: string;
  hasTVPreferredFocus?: boolean;
}

/** Finds the view that carries a target now. */
export type ResolveTarget = (id: string, index?: number) => FocusView | null | undefined;

type ByDirection<Value> = Partial<Record<LinkDirection, Value>>;

/** What can have focus on a TV screen. A name that isn't declared throws. */
export interface FocusOrder<Target extends string = string>
  extends Required<Readonly<FocusDeclaration<Target>>> {
  readonly screen: string;
  target(name: Target, item?: { index?: FocusIndex; initialIndex?: FocusIndex }): FocusTargetProps;
  testID(name: Target, index?: FocusIndex): string;
  linkTargets(name: Target): ByDirection<LinkTarget>;
  linksFor(name: Target, resolve: ResolveTarget): ByDirection<FocusView>;
  /** Destinations for a zone whose entry follows a link. */
  entryOf(name: Target, direction: LinkDirection, resolve: ResolveTarget): [FocusView] | undefined;
}

const fail = (problem: string): never => {
  throw new Error(`Focus order: ${problem}`);
};

const frozenLinks = (links: FocusDeclaration["links"] = {}) =>
  Object.freeze(
    Object.fromEntries(Object.entries(links).map(([from, to]) => [from, Object.freeze({ ...to })])),
  );

export function defineFocusOrder<const Target extends string>(
  screen: string,
  declaration: FocusDeclaration<Target>,
): FocusOrder<Target> {
  const problem = focusOrderProblem(screen, declaration);
  if (problem) fail(problem);
  const { initial, initialIndex = 0 } = declaration;
  const order = Object.freeze([...declaration.order]);
  const links: NonNullable<FocusDeclaration["links"]> = frozenLinks(declaration.links);

  function declared(name: Target): Target {
    if (order.includes(name)) return name;
    return fail(`${screen} has no focus target "${name}"; declare it in src/tv/screens`);
  }

  function testID(name: Target, index?: FocusIndex) {
    const id = `tv.${screen}.${declared(name)}`;
    return index === undefined ? id : `${id}.${index}`;
  }

  function linkTargets(name: Target): ByDirection<LinkTarget> {
    const itsLinks = links[declared(name)] ?? {};
    const targets: ByDirection<LinkTarget> = {};
    for (const direction of LINK_DIRECTIONS) {
      const to = parseLink(itsLinks[direction]);
      if (to) targets[direction] = to;
    }
    return targets;
  }

  function linksFor(name: Target, resolve: ResolveTarget): ByDirection<FocusView> {
    const views: ByDirection<FocusView> = {};
    for (const [direction, { id, index }] of Object.entries(linkTargets(name))) {
      const view = resolve(id, index);
      if (view) views[direction as LinkDirection] = view;
    }
    return views;
  }

  return Object.freeze({
    screen,
    initial,
    initialIndex,
    order,
    links: links as Required<FocusDeclaration<Target>>["links"],
    testID,
    target(name: Target, item: { index?: FocusIndex; initialIndex?: FocusIndex } = {}) {
      const isInitial =
        name === initial && String(item.index ?? 0) === String(item.initialIndex ?? initialIndex);
      return { testID: testID(name, item.index), ...preferredFocus(isInitial) };
    },
    linkTargets,
    linksFor,
    entryOf(name: Target, direction: LinkDirection, resolve: ResolveTarget): [FocusView] | undefined {
      const view = linksFor(name, resolve)[direction];
      return view && [view];
    },
  });
}
