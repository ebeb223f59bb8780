import { nearest } from "./focus-search";
import { boxOf, canTakeFocus, controlsIn, entryInto, isGuide, isShown } from "./focusables";

export interface LostFocus {
  control: HTMLElement;
  /** What stands where the control was, when it left the page. */
  gap: Element | null;
  focusedBefore: readonly HTMLElement[];
}

/** The closest place around a lost control that still holds controls, and whether that lies outside its focus zone. */
function surroundings({ control, gap }: LostFocus, scope: HTMLElement) {
  let leftZone = control.isConnected && !isShown(control);
  let place: HTMLElement | null | undefined = control;
  while (place && place !== scope) {
    leftZone ||= isGuide(place);
    place = place.parentElement ?? (place.isConnected ? null : gap?.parentElement);
    if (place?.isConnected && controlsIn(place).length > 0) return { place, leftZone };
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
