import type { NextFocus } from "./next-focus";

export type { NextFocus };

const ATTRIBUTES = {
  nextFocusUp: "data-next-focus-up",
  nextFocusDown: "data-next-focus-down",
  nextFocusLeft: "data-next-focus-left",
  nextFocusRight: "data-next-focus-right",
};

/** The focus engine reads attributes, which takes less time than drawing two controls at every move. */
export function setNextFocus(view: unknown, next: NextFocus): boolean {
  const element = view as Element;
  for (const [name, attribute] of Object.entries(ATTRIBUTES)) {
    const node = next[name];
    if (node === undefined) element.removeAttribute(attribute);
    else element.setAttribute(attribute, String(node));
  }
  return true;
}
