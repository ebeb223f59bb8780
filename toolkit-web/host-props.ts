import { type ComponentType, createElement } from "react";
import type { AccessibilityState, AccessibilityValue } from "react-native";
import findNodeHandle from "./find-node-handle";

/** What React Native's views accept and react-native-web doesn't know. */
interface NativeProps {
  accessibilityState?: AccessibilityState;
  accessibilityValue?: AccessibilityValue;
  focusable?: boolean;
  isTVSelectable?: boolean;
  tvFocusable?: boolean;
  hasTVPreferredFocus?: boolean;
  nextFocusUp?: unknown;
  nextFocusDown?: unknown;
  nextFocusLeft?: unknown;
  nextFocusRight?: unknown;
  dataSet?: Record<string, unknown>;
}

function ariaProps({ accessibilityState: state, accessibilityValue: value }: NativeProps) {
  return {
    ...(state && {
      "aria-busy": state.busy,
      "aria-checked": state.checked,
      "aria-disabled": state.disabled,
      "aria-expanded": state.expanded,
      "aria-selected": state.selected,
    }),
    ...(value && {
      "aria-valuemax": value.max,
      "aria-valuemin": value.min,
      "aria-valuenow": value.now,
      "aria-valuetext": value.text,
    }),
  };
}

const FOCUS_PROPS = [
  "focusable",
  "isTVSelectable",
  "tvFocusable",
  "hasTVPreferredFocus",
  "nextFocusUp",
  "nextFocusDown",
  "nextFocusLeft",
  "nextFocusRight",
] as const;

function focusProps(props: NativeProps) {
  if (!FOCUS_PROPS.some((name) => props[name] !== undefined)) return null;
  const canFocus = props.focusable ?? props.isTVSelectable ?? props.tvFocusable;
  return {
    ...(canFocus !== undefined && { tabIndex: canFocus ? 0 : -1 }),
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

/** The same properties in the browser's words. Focus properties become attributes, which the focus engine reads. */
export function hostProps<Props extends object>(props: Props): Props {
  const native = props as NativeProps;
  const focus = focusProps(native);
  if (!focus && !native.accessibilityState && !native.accessibilityValue) return props;
  return { ...ariaProps(native), ...props, ...focus };
}

/** The component with React Native's own properties. */
export function withHostProps<Component>(webComponent: Component, name: string): Component {
  const inner = webComponent as ComponentType<object>;
  const outer = (props: object) => createElement(inner, hostProps(props));
  outer.displayName = name;
  return outer as Component;
}
