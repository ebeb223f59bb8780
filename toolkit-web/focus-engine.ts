import { isTV } from "./device";
import { elementOf } from "./find-node-handle";
import { type Direction, nearest, searchFocus } from "./focus-search";
import {
  candidatesAround,
  canTakeFocus,
  entryInto,
  focusablesIn,
  focusScope,
  guideOf,
  remember,
  trapAround,
} from "./focusables";
import { reveal } from "./reveal";
import { whileFocusMoves } from "./scroll-claims";

/** Screens that appear ask for focus themselves; only after this does the engine choose a control for them. */
const SETTLE_MS = 40;

const RECENT_LIMIT = 20;

let current: HTMLElement | null = null;
let recent: WeakRef<HTMLElement>[] = [];
/** Where the focused control was when it left the page. */
let gap: Element | null = null;
let settling: ReturnType<typeof setTimeout> | undefined;
let isMoving = false;

export const focusedControl = () =>
  current && current === document.activeElement && canTakeFocus(current) ? current : null;

/** True while the engine itself moves focus, so that a text field knows that nobody asked to edit it. */
export const isEngineMoving = () => isMoving;

function focus(control: HTMLElement | null, animated = true): boolean {
  if (!control) return false;
  if (control !== document.activeElement) {
    isMoving = true;
    whileFocusMoves(() => control.focus({ preventScroll: true }));
    isMoving = false;
  }
  if (control !== document.activeElement) return false;
  reveal(control, animated);
  return true;
}

export const requestFocus = (view: HTMLElement) => isTV() && focus(entryInto(view));

function linked(from: HTMLElement, direction: Direction): HTMLElement | null {
  const handle = from.getAttribute(`data-next-focus-${direction}`);
  const view = handle && elementOf(Number(handle));
  return view ? entryInto(view) : null;
}

/** Moves focus as a direction key does; false when there is nowhere to go. */
export function moveFocus(direction: Direction, animated = true): boolean {
  const from = focusedControl();
  if (!from) return restoreFocus();
  const scope = focusScope();
  const trap = trapAround(from, direction);
  const within = trap && scope.contains(trap) ? trap : scope;
  const link = linked(from, direction);
  if (link && within.contains(link)) return focus(link, animated);
  const candidates = candidatesAround(from, within);
  const boxes = candidates.map(({ box }) => box);
  const next = candidates[searchFocus(direction, from.getBoundingClientRect(), boxes)];
  return next ? focus(entryInto(next.element), animated) : false;
}

/** The closest place around a lost control that still holds controls, and whether that lies outside its focus zone. */
function surroundings(lost: HTMLElement, scope: HTMLElement) {
  let leftZone = false;
  let place: Element | null = lost;
  while (place && place !== scope) {
    leftZone ||= guideOf(place) === place;
    place = place.parentElement ?? (place.isConnected ? null : (gap?.parentElement ?? null));
    if (place instanceof HTMLElement && place.isConnected) {
      const controls = focusablesIn(place);
      if (controls.length > 0) return { controls, leftZone };
    }
  }
  return { controls: focusablesIn(scope), leftZone: true };
}

/** Gives focus to a neighbour of the control that lost it or, when its whole zone went, back to where it was before. */
export function restoreFocus(): boolean {
  const scope = focusScope();
  if (current && canTakeFocus(current) && scope.contains(current)) return focus(current);
  const { controls, leftZone } = current
    ? surroundings(current, scope)
    : { controls: focusablesIn(scope), leftZone: true };
  if (leftZone) {
    const before = recent
      .map((ref) => ref.deref())
      .findLast((element) => element && controls.includes(element));
    if (before) return focus(before);
  }
  const preferred = controls.find((control) => control.matches("[data-preferred-focus]"));
  const place = current?.isConnected ? current : gap;
  if (!place?.isConnected || leftZone) return focus(preferred ?? controls[0] ?? null);
  const boxes = controls.map((control) => control.getBoundingClientRect());
  return focus(controls[nearest(place.getBoundingClientRect(), boxes)] ?? null);
}

function settle() {
  settling ??= setTimeout(() => {
    settling = undefined;
    if (!focusedControl()) restoreFocus();
  }, SETTLE_MS);
}

function noteFocus({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement) || target === current) return;
  if (current) recent = [...recent, new WeakRef(current)].slice(-RECENT_LIMIT);
  current = target;
  gap = null;
  remember(target);
}

function noteChanges(changes: MutationRecord[]) {
  let isLost = current !== document.activeElement;
  for (const { type, target, addedNodes, removedNodes, nextSibling, previousSibling } of changes) {
    if (type === "attributes") {
      takePreferred(target);
      isLost ||= target.contains(current);
    }
    for (const node of addedNodes) takePreferred(node);
    for (const node of removedNodes) {
      if (current && node.contains(current)) gap = elementNear(nextSibling ?? previousSibling ?? target);
    }
  }
  if (isLost) settle();
}

const elementNear = (node: Node) => (node instanceof Element ? node : node.parentElement);

function takePreferred(node: Node) {
  if (!(node instanceof HTMLElement)) return;
  const preferred = node.matches("[data-preferred-focus]")
    ? node
    : node.querySelector<HTMLElement>("[data-preferred-focus]");
  if (preferred && focusScope().contains(preferred)) requestFocus(preferred);
}

/** Watches the page for controls that ask for focus as they appear and for the focused one going away. */
export function startFocusEngine(): () => void {
  const observer = new MutationObserver(noteChanges);
  observer.observe(document.documentElement, {
    childList: true,
    subtree: true,
    attributeFilter: ["data-preferred-focus", "tabindex", "disabled", "inert", "data-focus-barred"],
  });
  document.addEventListener("focusin", noteFocus);
  document.addEventListener("focusout", settle);
  settle();
  return () => {
    observer.disconnect();
    document.removeEventListener("focusin", noteFocus);
    document.removeEventListener("focusout", settle);
    clearTimeout(settling);
    settling = undefined;
  };
}
