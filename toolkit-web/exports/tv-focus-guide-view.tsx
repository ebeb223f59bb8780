/*
 * Draws a focus guide as a plain view and tells the focus code about it in two ways. Data
 * attributes say whether it remembers, traps or bars focus, and setDestinations registers the
 * elements that it sends focus to, from the prop or through the ref.
 */
import { type Ref, useCallback, useLayoutEffect, useRef } from "react";
import type { FocusDestination, FocusGuideMethods, FocusGuideProps, View as NativeView } from "react-native";
import { setDestinations } from "../focus/focusables";
import { elementOf } from "./find-node-handle";
import View from "./view";

type GuideView = NativeView & FocusGuideMethods;

const isElement = (element: HTMLElement | null): element is HTMLElement => element !== null;

/**
 * Destinations without an element are dropped; if none remain, the guide's entry is deleted and it
 * no longer redirects.
 */
function send(guide: HTMLElement, destinations: readonly FocusDestination[] = []) {
  setDestinations(guide, destinations.map(elementOf).filter(isElement));
}

/**
 * trapFocusUp with trapFocusLeft gives "up left", which trapAround matches word by word.
 */
const sidesOf = (props: FocusGuideProps) =>
  (["Up", "Down", "Left", "Right"] as const)
    .filter((side) => props[`trapFocus${side}`])
    .join(" ")
    .toLowerCase();

export default function TVFocusGuideView({
  enabled = true,
  autoFocus,
  destinations,
  focusable,
  safePadding: _safePadding,
  style,
  ref,
  ...props
}: FocusGuideProps & { ref?: Ref<GuideView> }) {
  const guide = useRef<HTMLElement | null>(null);

  const setGuide = useCallback(
    (view: NativeView | null) => {
      const element = elementOf(view);
      guide.current = element;
      const guideView =
        element &&
        Object.assign(element, { setDestinations: (next: FocusDestination[]) => send(element, next) });
      if (typeof ref === "function") ref(guideView as unknown as GuideView);
      else if (ref) ref.current = guideView as unknown as GuideView;
    },
    [ref],
  );

  // Refs are attached before layout effects run, so the element is there. Without the prop nothing
  // is sent, which keeps destinations set through the ref.
  useLayoutEffect(() => {
    if (guide.current && destinations) send(guide.current, focusable === false ? [] : destinations);
  }, [destinations, focusable]);

  const {
    trapFocusUp: _up,
    trapFocusDown: _down,
    trapFocusLeft: _left,
    trapFocusRight: _right,
    ...rest
  } = props;
  // Selectors ask only whether focusBarred is present, so false has to become undefined: the text
  // "false" would bar the guide too.
  const dataSet = {
    focusGuide: autoFocus ? "auto" : "plain",
    focusTrap: sidesOf(props) || undefined,
    focusBarred: focusable === false || undefined,
  };
  return (
    <View
      {...rest}
      {...{ dataSet }}
      ref={setGuide}
      style={[{ minWidth: 1, minHeight: 1 }, style, !enabled && { display: "none" }]}
    />
  );
}
