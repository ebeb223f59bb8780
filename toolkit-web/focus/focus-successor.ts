import { nearest } from "./focus-search";
import { canTakeFocus, controlsIn, entryInto, isGuide, isShown } from "./focusables";
import { boxOf } from "./layout-box";

export interface LostFocus {
  control: HTMLElement;
  /** The element nearest to where the control was before it left the page. */
  gap: Element | null;
  focusedBefore: readonly HTMLElement[];
}

function* placesAround({ control, gap }: LostFocus) {
  for (const start of control.isConnected ? [control] : [control, gap?.parentElement]) {
    for (let place = start; place; place = place.parentElement) yield place;
  }
}

/** The closest place around a lost control that still holds controls, and whether that lies outside its focus zone. */
function surroundings(lost: LostFocus, scope: HTMLElement) {
  let leftZone = lost.control.isConnected && !isShown(lost.control);
  for (const place of placesAround(lost)) {
    if (place === scope) break;
    if (place.isConnected && controlsIn(place).length > 0) return { place, leftZone };
    leftZone ||= isGuide(place);
  }
  return { place: scope, leftZone: true };
}

/** The neighbour of a control that lost focus or, when its whole zone went, the control that had focus before. */
export function successorOf(lost: LostFocus | null, scope: HTMLElement): HTMLElement | null {
  if (!lost) return entryInto(scope);
  const { place, leftZone } = surroundings(lost, scope);
  const before = lost.focusedBefore.find((control) => place.contains(control) && canTakeFocus(control));
  const stand = lost.control.isConnected ? lost.control : lost.gap;
  if (leftZone || !stand?.isConnected) return before ?? entryInto(place);
  const controls = controlsIn(place);
  return controls[nearest(boxOf(stand), controls.map(boxOf))] ?? null;
}
