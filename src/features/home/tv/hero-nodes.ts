import type { FocusLinks } from "../../../tv/focus-links";
import type { FocusView } from "../../../tv/focus-target";

/** The mounted views of the hero's buttons. */
export interface HeroNodes {
  play: FocusView | null;
  myList: FocusView | null;
  secondary: FocusView | null;
}

export const NO_HERO_NODES: HeroNodes = { play: null, myList: null, secondary: null };

type ViewCallback = (view: FocusView | null) => void;
export type HeroRefs = Record<keyof HeroNodes, ViewCallback>;

/** Records each button's view and passes it on. The record changes only when a view does. */
export function heroRefCallbacks(
  outer: Partial<HeroRefs>,
  setNodes: (update: (nodes: HeroNodes) => HeroNodes) => void,
): HeroRefs {
  const callback =
    (button: keyof HeroNodes): ViewCallback =>
    (view) => {
      outer[button]?.(view);
      setNodes((nodes) => (nodes[button] === view ? nodes : { ...nodes, [button]: view }));
    };
  return { play: callback("play"), myList: callback("myList"), secondary: callback("secondary") };
}

/** Without a pill above it a hero button keeps focus on Up. */
export const heroUpLink = (pillShown: boolean, view: FocusView | null): Pick<FocusLinks, "up"> | undefined =>
  pillShown || !view ? undefined : { up: { current: view } };
