import { createContext, type RefObject, useContext, useEffect, useRef } from "react";
import type { View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Lets a form's fields and button have the page around them scroll. */
export interface Form {
  /** Receives the button that submits the form. */
  button: RefObject<View | null>;
  submitted(): void;
  /** Marks the view that shows why the form was refused; returns a function that clears the mark. */
  refused(view: View): Unsubscribe;
}

export const FormContext = createContext<Form | undefined>(undefined);

/** A reference for a view that says, while `isRefused`, why the form around it was refused. */
export function useRefusal(isRefused: boolean): RefObject<View | null> {
  const form = useContext(FormContext);
  const view = useRef<View>(null);
  useEffect(() => {
    if (isRefused && view.current) return form?.refused(view.current);
  }, [form, isRefused]);
  return view;
}
