import type { RefObject } from "react";
import type { FocusNodes } from "./focus-nodes";
import type { FocusView } from "./focus-target";

/** Finds the control when it is used: one that is drawn later needn't draw those that lead to it again. */
export const nodeTarget = (nodes: FocusNodes, name: string): RefObject<FocusView | null> => ({
  get current() {
    return nodes.node(name) ?? null;
  },
});
