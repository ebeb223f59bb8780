import type { Direction } from "./focus-search";

/**
 * The page itself is the register of what can take focus: components write their focus properties as attributes, so
 * nothing has to be signed in or out, and nothing outlives its element.
 */
const CONTROL = '[tabindex="0"]:not([role="presentation"])';
/** A scroll view that the remote control may scroll. */
const SCROLLER = "[data-key-scroll]";
const BARRED = "[inert],[data-focus-barred]";
const GUIDE = "[data-focus-guide]";
const MODAL = "[aria-modal='true']";
const APPLICATION_ID = "root";

export const PREFERRED = "[data-preferred-focus]";

const remembered = new WeakMap<Element, WeakRef<HTMLElement>>();
const destinations = new WeakMap<Element, readonly HTMLElement[]>();

export const isShown = (element: HTMLElement) => element.checkVisibility({ visibilityProperty: true });

const isOpen = (element: HTMLElement) => isShown(element) && !element.closest(BARRED);

export const isFocusable = (element: Element) => element.matches(`${CONTROL},${SCROLLER}`);

export const canTakeFocus = (element: HTMLElement) =>
  element.isConnected && isFocusable(element) && isOpen(element);

/** Dialogs lie in layers beside the application, which is too large to be searched at every key. */
const dialogs = () =>
  [...document.body.children]
    .filter((layer) => layer instanceof HTMLDivElement && layer.id !== APPLICATION_ID)
    .flatMap((layer) =>
      layer.matches(MODAL) ? [layer] : [...layer.querySelectorAll(MODAL)],
    ) as HTMLElement[];

/** Where focus may be at all: the page, or the dialog on top of it. */
export const focusScope = (): HTMLElement => dialogs().findLast(isShown) ?? document.body;

export const controlsIn = (view: Element) => [...view.querySelectorAll<HTMLElement>(CONTROL)].filter(isOpen);

export const isGuide = (element: Element) => element.matches(GUIDE);

function* guidesAround(element: Element) {
  let guide = element.closest<HTMLElement>(GUIDE);
  for (; guide; guide = guide.parentElement?.closest<HTMLElement>(GUIDE) ?? null) yield guide;
}

/** The zone that keeps focus from leaving through its side in this direction. */
export const trapAround = (element: Element, direction: Direction) =>
  element.closest<HTMLElement>(`[data-focus-trap~="${direction}"]`);

const remembers = (guide: HTMLElement) => guide.dataset.focusGuide === "auto";

const redirects = (view: HTMLElement) => remembers(view) || destinations.has(view);

/**
 * What a search for focus finds in a view, hidden controls included: asking all of them costs more than the search. A
 * guide that redirects focus stands for its controls until focus is inside, and a scroll view for itself where there
 * are none.
 */
export function focusablesIn(view: Element, focused: Element | null = null): HTMLElement[] {
  const found: HTMLElement[] = [];
  let passed: Element | undefined;
  for (const element of view.querySelectorAll<HTMLElement>(`${CONTROL},${GUIDE},${BARRED}`)) {
    if (passed?.contains(element)) continue;
    const isBarred = element.matches(BARRED);
    const isClosed = isBarred || (redirects(element) && !element.contains(focused));
    if (isClosed) passed = element;
    if (!isBarred && (isClosed || element.matches(CONTROL))) found.push(element);
  }
  const isEmpty = (scroller: Element) =>
    !found.some((each) => scroller.contains(each) || each.contains(scroller)) && !scroller.closest(BARRED);
  return [...found, ...[...view.querySelectorAll<HTMLElement>(SCROLLER)].filter(isEmpty)];
}

export function setDestinations(guide: HTMLElement, targets: readonly HTMLElement[]) {
  if (targets.length > 0) destinations.set(guide, targets);
  else destinations.delete(guide);
}

export function remember(control: HTMLElement) {
  for (const guide of guidesAround(control)) remembered.set(guide, new WeakRef(control));
}

/** What takes focus when a view is asked to, as Android's views and React Native's focus guides hand it on. */
export function entryInto(view: HTMLElement): HTMLElement | null {
  if (view.matches(CONTROL)) return canTakeFocus(view) ? view : null;
  if (destinations.has(view)) {
    const destination = destinations.get(view)?.find(({ isConnected }) => isConnected);
    const control = destination && entryInto(destination);
    if (control || !destination) return control ?? null;
  }
  const last = remembers(view) ? remembered.get(view)?.deref() : undefined;
  if (last?.isConnected) return entryInto(last);
  for (const inside of focusablesIn(view)) {
    if (!isShown(inside)) continue;
    const control = entryInto(inside);
    // A guide that remembers tries the first only.
    if (control || remembers(view)) return control;
  }
  return canTakeFocus(view) ? view : null;
}
