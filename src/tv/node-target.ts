import type { RefObject } from "react";
import type { FocusNodes } from "./focus-nodes";
import type { FocusView } from "./focus-target";

/** Looks the control up when it's used, so that mounting it later needn't re-render those that lead to it. */
export const nodeTarget = (nodes: FocusNodes, name: string): RefObject<FocusView | null> => ({
  get current() {
    return nodes.node(name) ?? null;
  },
});
