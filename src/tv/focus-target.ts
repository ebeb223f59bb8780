import type { Component, RefObject } from "react";
import { findNodeHandle, type NativeMethods } from "react-native";

/** A mounted view as references receive it. */
export type FocusView = NativeMethods;

/** A control's view, a ref to it, its node number, or nothing yet. */
export type FocusTarget = FocusView | RefObject<FocusView | null> | number | null | undefined;

export function viewOf(target: FocusTarget): FocusView | number | null {
  if (typeof target !== "object" || target === null) return target ?? null;
  return "current" in target ? target.current : target;
}

/** The number under which the platform knows a control. */
export function nodeTag(target: FocusTarget): number | null {
  const view = viewOf(target);
  if (typeof view === "number" || !view) return view;
  try {
    return findNodeHandle(view as unknown as Component);
  } catch {
    return null;
  }
}
