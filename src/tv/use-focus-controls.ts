import type { RefObject } from "react";
import { type FocusLinkProps, focusLinks } from "./focus-links";
import { type FocusNodes, useFocusNodes } from "./focus-nodes";
import type { FocusIndex, FocusOrder, FocusTargetProps } from "./focus-order";
import type { FocusView } from "./focus-target";
import { nodeTarget } from "./node-target";

interface ControlProps {
  ref: ReturnType<FocusNodes["ref"]>;
  target: FocusTargetProps;
  links: FocusLinkProps;
}

export interface FocusControls<Target extends string> {
  /** Props for one of the screen's controls. */
  control(name: Target, index?: FocusIndex): ControlProps;
  /** The control as zones and requests for focus take it. */
  handle(name: Target, index?: FocusIndex): RefObject<FocusView | null>;
}

const nodeName = (name: string, index?: FocusIndex) => (index === undefined ? name : `${name}.${index}`);

/** Joins a screen's controls as its focus order declares. */
export function useFocusControls<Target extends string>(order: FocusOrder<Target>): FocusControls<Target> {
  const nodes = useFocusNodes();
  return {
    control: (name, index) => ({
      ref: nodes.ref(nodeName(name, index)),
      target: order.target(name, { index }),
      links: focusLinks(order.linksFor(name, (id, at) => nodes.node(nodeName(id, at)))),
    }),
    handle: (name, index) => nodeTarget(nodes, nodeName(name, index)),
  };
}
