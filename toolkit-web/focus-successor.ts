import { nearest } from "./focus-search";
import { boxOf, controlsIn, isGuide, isShown } from "./focusables";

export interface LostFocus {
  control: HTMLElement;
  /** What stands where the control was, when it left the page. */
  gap: Element | null;
  focusedBefore: readonly HTMLElement[];
}

export const PREFERRED = "[data-preferred-focus]";

const firstOf = (controls: readonly HTMLElement[]) =>
  controls.find((control) => control.matches(PREFERRED)) ?? controls[0] ?? null;

/** The closest place around a lost control that still holds controls, and whether that lies outside its focus zone. */
function surroundings({ control, gap }: LostFocus, scope: HTMLElement) {
  let leftZone = control.isConnected && !isShown(control);
  let place: Element | null | undefined = control;
  while (place && place !== scope) {
    leftZone ||= isGuide(place);
    place = place.parentElement ?? (place.isConnected ? null : gap?.parentElement);
    const controls = place?.isConnected ? controlsIn(place) : [];
    if (controls.length > 0) return { controls, leftZone };
  }
  return { controls: controlsIn(scope), leftZone: true };
}

/** The neighbour of a control that lost focus or, when its whole zone went, the control that had focus before. */
export function successorOf(lost: LostFocus | null, scope: HTMLElement): HTMLElement | null {
  if (!lost) return firstOf(controlsIn(scope));
  const { controls, leftZone } = surroundings(lost, scope);
  if (leftZone) return lost.focusedBefore.find((control) => controls.includes(control)) ?? firstOf(controls);
  const place = lost.control.isConnected ? lost.control : lost.gap;
  return place?.isConnected
    ? (controls[nearest(boxOf(place), controls.map(boxOf))] ?? null)
    : firstOf(controls);
}
