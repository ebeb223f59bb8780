import { isTV } from "../platform/device";
import { direction } from "../platform/window/layout-direction";
import { type FocusTarget, nodeTag } from "./focus-target";

interface Links<Target> {
  up?: Target;
  down?: Target;
  left?: Target;
  right?: Target;
  /** The sides at which reading begins and ends. */
  start?: Target;
  end?: Target;
}

export type FocusLinks = Links<FocusTarget>;

export type FocusLinkProps = {
  [Prop in "nextFocusUp" | "nextFocusDown" | "nextFocusLeft" | "nextFocusRight"]?: number;
};

/** Sends focus from a control to chosen neighbours; a neighbour that isn't mounted gets no link. */
export function focusLinks({ up, down, left, right, start, end }: FocusLinks): FocusLinkProps {
  if (!isTV()) return {};
  const isRtl = direction.isRtl();
  const links = {
    nextFocusUp: up,
    nextFocusDown: down,
    nextFocusLeft: left ?? (isRtl ? end : start),
    nextFocusRight: right ?? (isRtl ? start : end),
  };
  const tags = Object.entries(links).map(([prop, target]) => [prop, nodeTag(target)] as const);
  return Object.fromEntries(tags.filter(([, tag]) => tag !== null));
}
