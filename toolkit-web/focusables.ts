import type { Box, Direction } from "./focus-search";

/**
 * The page itself is the register of what can take focus: components write their focus properties as attributes, so
 * nothing has to be signed in or out, and nothing outlives its element.
 */
const FOCUSABLE =
  ":is(button,input,select,textarea,a[href],[tabindex]):not([tabindex='-1'],:disabled,[data-focus-bracket])";
const GUIDE = "[data-focus-guide]";
const MODAL = "[aria-modal='true']";
const BARRED = "[inert],[data-focus-barred]";

export interface Candidate {
  element: HTMLElement;
  box: Box;
}

const remembered = new WeakMap<Element, WeakRef<HTMLElement>>();
const destinations = new WeakMap<Element, readonly HTMLElement[]>();

const isShown = (element: HTMLElement) => element.checkVisibility({ visibilityProperty: true });

export const canTakeFocus = (element: HTMLElement) =>
  element.isConnected && element.matches(FOCUSABLE) && !element.closest(BARRED) && isShown(element);

/** Where focus may be at all: the page, or the dialog on top of it. */
export function focusScope(): HTMLElement {
  const modals = [...document.querySelectorAll<HTMLElement>(MODAL)].filter(isShown);
  return modals.at(-1) ?? document.body;
}

export function focusablesIn(scope: HTMLElement): HTMLElement[] {
  return [...scope.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(canTakeFocus);
}

export const guideOf = (element: Element) => element.closest<HTMLElement>(GUIDE);

const guidesAround = function* (element: Element) {
  for (let guide = guideOf(element); guide; guide = guide.parentElement && guideOf(guide.parentElement))
    yield guide;
};

/** The zone that keeps focus from leaving through its side in this direction. */
export const trapAround = (element: Element, direction: Direction) =>
  element.closest<HTMLElement>(`[data-focus-trap~='${direction}']`);

const redirects = (guide: HTMLElement) => guide.dataset.focusGuide === "auto" || destinations.has(guide);

/** What a direction key can lead to. A zone that redirects focus counts as one candidate until focus is inside. */
export function candidatesAround(from: HTMLElement, scope: HTMLElement): Candidate[] {
  const outermost = new Map<HTMLElement | null, HTMLElement | null>();
  const entryOf = (guide: HTMLElement | null) => {
    let entry = outermost.get(guide);
    if (entry !== undefined) return entry;
    entry = null;
    if (guide) {
      for (const outer of guidesAround(guide)) {
        if (outer.contains(from) || !scope.contains(outer)) break;
        if (redirects(outer)) entry = outer;
      }
    }
    outermost.set(guide, entry);
    return entry;
  };
  const elements = new Set<HTMLElement>();
  for (const element of focusablesIn(scope)) {
    if (element !== from) elements.add(entryOf(guideOf(element)) ?? element);
  }
  return [...elements].map((element) => ({ element, box: element.getBoundingClientRect() }));
}

export function setDestinations(guide: HTMLElement, targets: readonly HTMLElement[]) {
  if (targets.length > 0) destinations.set(guide, targets);
  else destinations.delete(guide);
}

export function remember(element: HTMLElement) {
  for (const guide of guidesAround(element)) remembered.set(guide, new WeakRef(element));
}

/** The control that takes focus when it is sent to this view: itself, or one inside. */
export function entryInto(view: HTMLElement): HTMLElement | null {
  if (canTakeFocus(view)) return view;
  for (const target of destinations.get(view) ?? []) {
    const control = canTakeFocus(target) ? target : focusablesIn(target)[0];
    if (control) return control;
  }
  const last = view.dataset.focusGuide === "auto" ? remembered.get(view)?.deref() : undefined;
  if (last && view.contains(last) && canTakeFocus(last)) return last;
  const inside = focusablesIn(view);
  return inside.find((element) => element.matches("[data-preferred-focus]")) ?? inside[0] ?? null;
}
