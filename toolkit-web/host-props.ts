import { type ComponentType, createElement } from "react";
import type { AccessibilityState, AccessibilityValue, LayoutChangeEvent } from "react-native";
import { isTV } from "./device";
import findNodeHandle from "./exports/find-node-handle";
import { withPlace } from "./layout-place";

/** Props that React Native's views accept and react-native-web ignores. */
interface NativeProps {
  accessible?: boolean;
  role?: string;
  accessibilityRole?: string;
  accessibilityLabel?: string;
  accessibilityState?: AccessibilityState;
  accessibilityValue?: AccessibilityValue;
  importantForAccessibility?: string;
  focusable?: boolean;
  isTVSelectable?: boolean;
  hasTVPreferredFocus?: boolean;
  nextFocusUp?: unknown;
  nextFocusDown?: unknown;
  nextFocusLeft?: unknown;
  nextFocusRight?: unknown;
  dataSet?: Record<string, unknown>;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: unknown;
}

/** A control takes focus unless told not to, a view only when told to. A device's text field knows neither links nor preference. */
type Kind = "control" | "field" | "view";

const roleOf = ({ role, accessibilityRole }: NativeProps) => role ?? accessibilityRole;

/**
 * A device reads the label of such a view in place of what is inside. A page does that for pictures only, and knows no
 * labels for what has no role.
 */
const pictureProps = (props: NativeProps) =>
  props.accessible && props.accessibilityLabel && (roleOf(props) ?? "text") === "text"
    ? { role: "img" }
    : null;

/** Only these can be selected on a page. Other roles say it in another way, or not at all. */
const SELECTABLE_ROLES = ["tab", "option", "gridcell", "row", "treeitem"];

function ariaProps(props: NativeProps) {
  const { accessibilityState, accessibilityValue, importantForAccessibility } = props;
  const role = roleOf(props) ?? "";
  const isHidden = importantForAccessibility === "no-hide-descendants";
  if (!accessibilityState && !accessibilityValue && !isHidden) return null;
  return {
    "aria-busy": accessibilityState?.busy,
    "aria-checked":
      accessibilityState?.checked ?? (role === "radio" ? accessibilityState?.selected : undefined),
    "aria-disabled": accessibilityState?.disabled,
    "aria-expanded": accessibilityState?.expanded,
    // What is selected among buttons is for a page the one that is pressed.
    "aria-pressed": role === "button" ? accessibilityState?.selected : undefined,
    "aria-selected": SELECTABLE_ROLES.includes(role) ? accessibilityState?.selected : undefined,
    "aria-valuemax": accessibilityValue?.max,
    "aria-valuemin": accessibilityValue?.min,
    "aria-valuenow": accessibilityValue?.now,
    "aria-valuetext": accessibilityValue?.text,
    "aria-hidden": isHidden || undefined,
  };
}

/** Roles for which react-native-web lets any view take focus. */
const CONTROL_ROLES = ["button", "checkbox", "link", "radio", "switch"];

function focusProps(props: NativeProps, kind: Kind) {
  const focusable = props.focusable ?? props.isTVSelectable ?? (kind !== "view" || undefined);
  if (focusable === undefined && !props.hasTVPreferredFocus) {
    return CONTROL_ROLES.includes(roleOf(props) ?? "") ? { tabIndex: -1 } : null;
  }
  const tabIndex = focusable === false ? -1 : 0;
  if (kind === "field") return { tabIndex };
  return {
    tabIndex,
    dataSet: {
      ...props.dataSet,
      preferredFocus: props.hasTVPreferredFocus || undefined,
      nextFocusUp: findNodeHandle(props.nextFocusUp),
      nextFocusDown: findNodeHandle(props.nextFocusDown),
      nextFocusLeft: findNodeHandle(props.nextFocusLeft),
      nextFocusRight: findNodeHandle(props.nextFocusRight),
    },
  };
}

/** Start and end follow a style on devices, and a property of its own in react-native-web. */
function directionProps({ style }: NativeProps) {
  const styles: unknown[] = Array.isArray(style) ? style : [style];
  const own = styles.find((each) => typeof each === "object" && each !== null && "direction" in each);
  return own ? { dir: (own as { direction: string }).direction } : null;
}

/** The same properties in the browser's words. Focus properties become attributes, which the focus engine reads. */
export function hostProps<Props extends object>(props: Props & NativeProps, kind: Kind = "view"): Props {
  const aria = ariaProps(props);
  const picture = pictureProps(props);
  const focus = isTV() ? focusProps(props, kind) : null;
  const layout = props.onLayout && { onLayout: withPlace(props.onLayout) };
  const direction = directionProps(props);
  return aria || picture || focus || layout || direction
    ? { ...aria, ...props, ...picture, ...focus, ...layout, ...direction }
    : props;
}

/** react-native-web's component with React Native's own properties. */
export function withHostProps<Component>(webComponent: Component, name: string, kind?: Kind): Component {
  const inner = webComponent as ComponentType<object>;
  const outer = (props: object) => createElement(inner, hostProps(props, kind));
  outer.displayName = name;
  return outer as Component;
}
