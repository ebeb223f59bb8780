import { isTV } from "../device";
import { elementOf } from "../exports/find-node-handle";
import { cornerBefore, type Direction, searchFocus } from "./focus-search";
import { successorOf } from "./focus-successor";
import {
  canTakeFocus,
  entryInto,
  focusablesIn,
  focusScope,
  isShown,
  PREFERRED,
  trapAround,
} from "./focusables";
import { focus, focusedBefore, focusedControl, followFocus, lastFocused } from "./focused-control";
import { isNear, keyScrollersAround, scrollOn } from "./key-scroll";
import { measureFrom } from "./layout-box";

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
  for (const scroller of keyScrollersAround(from, direction)) {
    const next = nextFrom(from, direction, scroller);
    if (next && isNear(scroller, next, direction)) return focus(entryInto(next), animated);
    const isLeftBehind = !isNear(scroller, from, direction, 0);
    if (scrollOn(scroller, direction)) return !isLeftBehind || focus(scroller, animated);
  }
  const scope = focusScope();
  const trap = trapAround(from, direction);
  const next = nextFrom(from, direction, trap && scope.contains(trap) ? trap : scope);
  return focus(next && entryInto(next), animated);
}

const nextFrom = (from: HTMLElement, direction: Direction, within: HTMLElement) =>
  linked(from, direction, within) ?? nearestAhead(from, direction, within);

/** A link to a view that can't take focus leads on along that view's own link. */
function linked(
  from: HTMLElement,
  direction: Direction,
  within: HTMLElement,
  passed = new Set([from]),
): HTMLElement | null {
  const view = elementOf(Number(from.getAttribute(`data-next-focus-${direction}`)));
  if (!view || !within.contains(view)) return null;
  if (canTakeFocus(view)) return view;
  return passed.has(view) ? null : linked(view, direction, within, passed.add(view));
}

function nearestAhead(from: HTMLElement, direction: Direction, within: HTMLElement): HTMLElement | null {
  const measure = measureFrom(from);
  const source = from === within ? cornerBefore(direction, measure(from)) : measure(from);
  const candidates = focusablesIn(within, from);
  return candidates[searchFocus(direction, source, candidates.map(measure))] ?? null;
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
