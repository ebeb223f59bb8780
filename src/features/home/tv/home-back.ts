import type { RemoteAction } from "vyx-common/tv";
import type { HomeFocusTarget } from "./home-focus-target";
import type { TvHomeLayout } from "./home-layout";

export type BackStep = { kind: "focus"; to: HomeFocusTarget } | { kind: "leave" };

const HEADER: ReadonlySet<HomeFocusTarget["target"]> = new Set([
  "livePill",
  "heroPlay",
  "heroMyList",
  "heroSecondary",
]);

export function headerFocusables({ hero }: TvHomeLayout): HomeFocusTarget[] {
  if (!hero) return [];
  const targets: HomeFocusTarget[] = [];
  if (hero.primary) targets.push({ target: "heroPlay" });
  targets.push({ target: "heroMyList" });
  if (hero.secondary) targets.push({ target: "heroSecondary" });
  return targets;
}

/** Back leads from the rows up to the hero, and from there out of the home. */
export function homeBackStep(layout: TvHomeLayout, focused: HomeFocusTarget | null): BackStep {
  const [to] = headerFocusables(layout);
  const isInHeader = focused !== null && HEADER.has(focused.target);
  return isInHeader || !to ? { kind: "leave" } : { kind: "focus", to };
}

export interface HomeBack {
  layout(): TvHomeLayout;
  current(): HomeFocusTarget | null;
  focusTo(target: HomeFocusTarget): boolean;
  focusNav?(): boolean;
  navOpen?(): boolean;
}

export const homeBackHandler =
  ({ layout, current, focusTo, focusNav, navOpen }: HomeBack) =>
  (action: RemoteAction): boolean => {
    if (action !== "back" || navOpen?.()) return false;
    const step = homeBackStep(layout(), current());
    return step.kind === "focus" ? focusTo(step.to) : (focusNav?.() ?? false);
  };
