import { type ReactNode, type Ref, useCallback, useEffect, useRef } from "react";
import {
  type FocusEvent,
  type FocusGuideMethods,
  type StyleProp,
  TVFocusGuideView,
  View,
  type ViewProps,
  type ViewStyle,
} from "react-native";
import { isTV } from "../platform/device";
import { timers } from "../platform/timers";
import { FOCUS_RETRY_MS, requestFocus } from "./focus-request";
import { type FocusTarget, type FocusView, nodeTag, viewOf } from "./focus-target";
import { useNoteScreen } from "./on-show";
import { isRtl, layoutDirection } from "./reading-direction";

export type FocusTrap = true | Partial<Record<"up" | "down" | "left" | "right", boolean>>;

/** The sides of a row in the reading direction, as the trap that closes them. */
export const trapAlongRow = ({ start, end }: { start: boolean; end: boolean }): FocusTrap =>
  isRtl(layoutDirection()) ? { left: end, right: start } : { left: start, right: end };

export interface FocusZoneProps extends ViewProps {
  ref?: Ref<View>;
  /** Sends focus that comes back to the control that had it last. */
  remember?: boolean;
  /** Where focus that enters the zone goes. */
  destinations?: readonly FocusTarget[];
  /** Sides through which focus can't leave; true for all. */
  trap?: FocusTrap;
}

const isGuide = (view: FocusView): view is FocusView & FocusGuideMethods => "setDestinations" in view;

export function setZoneDestinations(zone: FocusTarget, targets: readonly FocusTarget[]): boolean {
  const guide = isTV() ? viewOf(zone) : null;
  if (!guide || typeof guide === "number" || !isGuide(guide)) return false;
  const views = targets.map(viewOf).filter((view) => view !== null);
  try {
    guide.setDestinations(views as Parameters<FocusGuideMethods["setDestinations"]>[0]);
    return true;
  } catch {
    return false;
  }
}

const tagsOf = (targets: readonly FocusTarget[]): number[] =>
  targets.map(nodeTag).filter((tag) => tag !== null);

/** The platform takes a new list as a change, so every zone hands it this one and sets its own afterwards. */
const NO_DESTINATIONS: never[] = [];

function useDestinations(destinations: readonly FocusTarget[] | undefined) {
  const zone = useRef<View>(null);
  const latest = useRef(destinations);
  const applied = useRef<string | null>(null);

  useEffect(() => {
    latest.current = destinations;
    if (!destinations) {
      if (applied.current !== null && setZoneDestinations(zone, [])) applied.current = null;
      return;
    }
    const tags = tagsOf(destinations);
    const signature = tags.join(",");
    if (signature === applied.current || !setZoneDestinations(zone, tags)) return;
    applied.current = signature;
    // The platform forgets destinations that it couldn't find yet.
    for (const ms of FOCUS_RETRY_MS.slice(1)) {
      timers.after(ms, () => {
        if (latest.current) setZoneDestinations(zone, tagsOf(latest.current));
      });
    }
  });
  return zone;
}

function sidesOf(trap: FocusTrap | undefined) {
  const { up, down, left, right } =
    trap === true ? { up: true, down: true, left: true, right: true } : (trap ?? {});
  return { trapFocusUp: up, trapFocusDown: down, trapFocusLeft: left, trapFocusRight: right };
}

function FocusGuide({ ref, remember = true, destinations, trap, onFocus, ...props }: FocusZoneProps) {
  const zone = useDestinations(destinations);
  const noteScreen = useNoteScreen();

  const setZone = useCallback(
    (view: View | null) => {
      zone.current = view;
      noteScreen(view);
      if (typeof ref === "function") ref(view);
      else if (ref) ref.current = view;
    },
    [ref, zone, noteScreen],
  );

  const passOn = (event: FocusEvent) => {
    onFocus?.(event);
    const target = event.target as unknown as FocusTarget;
    if (target !== zone.current && nodeTag(target) !== nodeTag(zone)) return;
    const tags = tagsOf(destinations ?? []);
    setZoneDestinations(zone, tags);
    // Focus can be requested of a view, not of a node number.
    requestFocus(destinations?.find((destination) => nodeTag(destination) !== null));
  };

  return (
    <TVFocusGuideView
      {...props}
      {...sidesOf(trap)}
      ref={setZone}
      autoFocus={remember}
      destinations={destinations && NO_DESTINATIONS}
      onFocus={destinations ? passOn : onFocus}
    />
  );
}

/** Groups controls for the focus engine; a plain view where there is none. */
export function FocusZone(props: FocusZoneProps) {
  if (isTV()) return <FocusGuide {...props} />;
  const { remember: _remember, destinations: _destinations, trap: _trap, ...rest } = props;
  return <View {...rest} />;
}

/** Controls that the sideways keys stay among, rather than lead to one above or below. */
export const FocusRow = (props: Omit<FocusZoneProps, "remember" | "trap">) => (
  <FocusZone {...props} remember={false} trap={ROW_ENDS} />
);

const ROW_ENDS = { left: true, right: true };

interface FocusBridgeProps {
  to?: FocusTarget;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Rows need no bridge between them here: the focus engine finds the next one by itself. */
export const FocusBridge = ({ children }: FocusBridgeProps) => children;

export const rowsNeedEntry = (): boolean => false;
