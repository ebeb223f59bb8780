import type { Box, Direction } from "./focus-search";

/**
 * The page itself is the register of what can take focus: components write their focus properties as attributes, so
 * nothing has to be signed in or out, and nothing outlives its element.
 */
const FOCUSABLE = '[tabindex="0"]:not([role="presentation"])';
const BARRED = "[inert],[data-focus-barred]";
const GUIDE = "[data-focus-guide]";
const MODAL = "[aria-modal='true']";
const APPLICATION_ID = "root";

export const PREFERRED = "[data-preferred-focus]";

const remembered = new WeakMap<Element, WeakRef<HTMLElement>>();
const destinations = new WeakMap<Element, readonly HTMLElement[]>();

export const isShown = (element: HTMLElement) => element.checkVisibility({ visibilityProperty: true });

const isOpen = (element: HTMLElement) => isShown(element) && !element.closest(BARRED);

export const isControl = (element: Element) => element.matches(FOCUSABLE);

export const canTakeFocus = (element: HTMLElement) =>
  element.isConnected && isControl(element) && isOpen(element);

/** Dialogs lie in layers beside the application, which is too large to be searched at every key. */
const dialogs = () =>
  [...document.body.children]
    .filter((layer) => layer instanceof HTMLDivElement && layer.id !== APPLICATION_ID)
    .flatMap((layer) =>
      layer.matches(MODAL) ? [layer] : [...layer.querySelectorAll(MODAL)],
    ) as HTMLElement[];

/** Where focus may be at all: the page, or the dialog on top of it. */
export const focusScope = (): HTMLElement => dialogs().findLast(isShown) ?? document.body;

/** Read once into a plain record, for each look at a browser's own box costs as much as the measuring. */
export function boxOf(element: Element): Box {
  const { left, top, right, bottom } = element.getBoundingClientRect();
  return { left, top, right, bottom };
}

export const controlsIn = (view: Element) =>
  [...view.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isOpen);

const firstControl = (view: Element, selector = FOCUSABLE) =>
  [...view.querySelectorAll<HTMLElement>(selector)].find(canTakeFocus);

export const isGuide = (element: Element) => element.matches(GUIDE);

const guideOf = (element: Element) => element.closest<HTMLElement>(GUIDE);

function* guidesAround(element: Element) {
  for (let guide = guideOf(element); guide; guide = guide.parentElement && guideOf(guide.parentElement)) {
    yield guide;
  }
}

/** The zone that keeps focus from leaving through its side in this direction. */
export const trapAround = (element: Element, direction: Direction) =>
  element.closest<HTMLElement>(`[data-focus-trap~="${direction}"]`);

const redirects = (guide: HTMLElement) => guide.dataset.focusGuide === "auto" || destinations.has(guide);

/** The outermost zone that redirects focus on its way to a control, short of this view and of where it comes from. */
function zoneTo(control: Element, view: Element, from?: Element): HTMLElement | null {
  let zone: HTMLElement | null = null;
  for (const guide of guidesAround(control)) {
    if (guide === view || !view.contains(guide) || (from && guide.contains(from))) break;
    if (redirects(guide)) zone = guide;
  }
  return zone;
}

/**
 * What a direction key can lead to from here, hidden controls included: asking all of them costs more than the search.
 * A zone that redirects focus stands for its controls until focus is inside.
 */
export function candidatesAround(from: HTMLElement, scope: HTMLElement): Set<HTMLElement> {
  const zones = new Map<HTMLElement | null, HTMLElement | null>();
  const candidates = new Set<HTMLElement>();
  let zone: HTMLElement | null = null;
  for (const control of scope.querySelectorAll<HTMLElement>(FOCUSABLE)) {
    // A zone's controls follow one another.
    if (control === from || zone?.contains(control)) continue;
    const guide = guideOf(control);
    if (!zones.has(guide)) zones.set(guide, zoneTo(control, scope, from));
    zone = zones.get(guide) ?? null;
    candidates.add(zone ?? control);
  }
  return candidates;
}

export function setDestinations(guide: HTMLElement, targets: readonly HTMLElement[]) {
  if (targets.length > 0) destinations.set(guide, targets);
  else destinations.delete(guide);
}

export function remember(control: HTMLElement) {
  for (const guide of guidesAround(control)) remembered.set(guide, new WeakRef(control));
}

/** The control that takes focus when it is sent to this view: itself, or one inside. */
export function entryInto(view: HTMLElement): HTMLElement | null {
  if (canTakeFocus(view)) return view;
  for (const target of destinations.get(view) ?? []) {
    const control = canTakeFocus(target) ? target : firstControl(target);
    if (control) return control;
  }
  const last = view.dataset.focusGuide === "auto" ? remembered.get(view)?.deref() : undefined;
  if (last && view.contains(last) && canTakeFocus(last)) return last;
  const preferred = firstControl(view, PREFERRED);
  const first = preferred ?? firstControl(view);
  if (preferred || !first) return preferred ?? null;
  const zone = zoneTo(first, view);
  return zone ? entryInto(zone) : first;
}
