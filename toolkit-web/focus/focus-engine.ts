import { isTV } from "../device";
import { elementOf } from "../exports/find-node-handle";
import { scrollersAround } from "../scroll/scroll-offset";
import { remainingScroll } from "../scroll/smooth-scroll";
import { type Box, clipToBeam, type Direction, NOWHERE, searchFocus } from "./focus-search";
import { successorOf } from "./focus-successor";
import {
  boxOf,
  candidatesAround,
  entryInto,
  focusScope,
  isGuide,
  isShown,
  PREFERRED,
  trapAround,
} from "./focusables";
import { focus, focusedBefore, focusedControl, followFocus, lastFocused } from "./focused-control";

/** Screens that appear ask for focus themselves; only after this does the engine choose a control for them. */
const SETTLE_MS = 40;

/** Elements that the engine handles as soon as they are on the page. */
const NOTEWORTHY = `${PREFERRED},[disabled][tabindex="0"]`;

/** The element nearest to where the focused control was before it left the page. */
let gap: Element | null = null;
let settling: ReturnType<typeof setTimeout> | undefined;

export const requestFocus = (view: HTMLElement) => isTV() && focus(entryInto(view));

/** Moves focus as a direction key does; false when there is nowhere to go. */
export function moveFocus(direction: Direction, animated = true): boolean {
  const from = focusedControl();
  if (!from) return restoreFocus();
  const scope = focusScope();
  const trap = trapAround(from, direction);
  const within = trap && scope.contains(trap) ? trap : scope;
  return focus(linked(from, direction, within) ?? next(from, direction, within), animated);
}

function linked(from: HTMLElement, direction: Direction, within: HTMLElement): HTMLElement | null {
  const handle = from.getAttribute(`data-next-focus-${direction}`);
  const view = handle === null ? null : elementOf(Number(handle));
  return view && within.contains(view) ? entryInto(view) : null;
}

/** Measures as if the scroll views around a control had come to rest: a quick key leads where a slow one would. */
function measureAtRest(from: HTMLElement): (element: Element) => Box {
  const gliding = scrollersAround(from)
    .map((scroller) => ({ scroller, ...remainingScroll(scroller) }))
    .filter(({ x, y }) => x !== 0 || y !== 0);
  return (element) =>
    gliding
      .filter(({ scroller }) => scroller.contains(element))
      .reduce(
        ({ left, top, right, bottom }, { x, y }) => ({
          left: left - x,
          top: top - y,
          right: right - x,
          bottom: bottom - y,
        }),
        boxOf(element),
      );
}

function next(from: HTMLElement, direction: Direction, within: HTMLElement): HTMLElement | null {
  const measure = measureAtRest(from);
  const source = measure(from);
  const candidates = [...candidatesAround(from, within)];
  const boxes = candidates.map((element) => {
    const box = measure(element);
    return isGuide(element) ? clipToBeam(direction, source, box) : box;
  });
  for (;;) {
    const index = searchFocus(direction, source, boxes);
    const candidate = candidates[index];
    if (!candidate) return null;
    const control = entryInto(candidate);
    if (control) return control;
    boxes[index] = NOWHERE;
  }
}

function restoreFocus(): boolean {
  const control = lastFocused();
  const lost = control && { control, gap, focusedBefore: focusedBefore() };
  return focus(focusedControl() ?? successorOf(lost, focusScope()));
}

/** Android leaves focus where it was when a view around it is hidden: whoever hides the view moves focus on. */
const isHidden = (control: HTMLElement | null) =>
  control?.isConnected === true && !isShown(control) && !control.closest("[inert]");

function settle() {
  settling ??= setTimeout(() => {
    settling = undefined;
    // A simulated page goes away with its test.
    if (typeof document === "undefined") return;
    const control = focusedControl();
    if (!isTV() || isHidden(lastFocused())) return;
    if (!control || control !== document.activeElement) restoreFocus();
  }, SETTLE_MS);
}

function noteChanges(changes: MutationRecord[]) {
  const focused = lastFocused();
  let isLost = focused !== document.activeElement || !focusScope().contains(focused);
  for (const { type, target, addedNodes, removedNodes, nextSibling, previousSibling } of changes) {
    if (type === "attributes") {
      greet(target);
      isLost ||= target.contains(focused);
    }
    for (const node of addedNodes) greetAll(node);
    for (const node of removedNodes) {
      if (focused && node.contains(focused)) gap = elementNear(nextSibling ?? previousSibling ?? target);
    }
  }
  if (isLost) settle();
}

const elementNear = (node: Node) => (node instanceof Element ? node : node.parentElement);

function greetAll(node: Node) {
  if (!(node instanceof Element)) return;
  greet(node);
  for (const element of node.querySelectorAll(NOTEWORTHY)) greet(element);
}

function greet(node: Node) {
  if (!(node instanceof HTMLElement) || !node.matches(NOTEWORTHY)) return;
  // A browser never focuses a disabled button; a device does, unless the button is told to take no focus.
  node.removeAttribute("disabled");
  if (node.matches(PREFERRED) && focusScope().contains(node)) requestFocus(node);
}

/** Watches the page for controls that ask for focus as they appear and for the focused one going away. */
export function startFocusEngine(): () => void {
  const observer = new MutationObserver(noteChanges);
  observer.observe(document.documentElement, {
    childList: true,
    subtree: true,
    attributeFilter: ["data-preferred-focus", "tabindex", "disabled", "inert", "data-focus-barred"],
  });
  const stopFollowing = followFocus();
  document.addEventListener("focusout", settle);
  settle();
  return () => {
    observer.disconnect();
    stopFollowing();
    document.removeEventListener("focusout", settle);
    clearTimeout(settling);
    settling = undefined;
  };
}
