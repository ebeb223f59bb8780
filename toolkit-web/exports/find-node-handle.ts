const ATTRIBUTE = "data-node";

let lastHandle = 0;

/** The element behind what React Native calls a component or its handle. */
export function elementOf(target: unknown): HTMLElement | null {
  if (target instanceof HTMLElement) return target;
  return typeof target === "number"
    ? document.querySelector<HTMLElement>(`[${ATTRIBUTE}="${target}"]`)
    : null;
}

export default function findNodeHandle(target: unknown): number | null {
  if (typeof target === "number") return target;
  const element = elementOf(target);
  if (!element) return null;
  if (!element.hasAttribute(ATTRIBUTE)) {
    lastHandle += 1;
    element.setAttribute(ATTRIBUTE, String(lastHandle));
  }
  return Number(element.getAttribute(ATTRIBUTE));
}
