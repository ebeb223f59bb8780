import { useState } from "react";
import type { TextInputProps } from "react-native";
import type { FieldTexts } from "./field";

/** A text input's own properties; the field decides how it looks. */
export type EntryProps = Omit<TextInputProps, "style"> & FieldTexts;

/** Whether the input is being edited, and the handlers that keep track of it. */
export function useEditing({ onFocus, onBlur }: Pick<TextInputProps, "onFocus" | "onBlur">) {
  const [editing, setEditing] = useState(false);
  const handlers: Pick<TextInputProps, "onFocus" | "onBlur"> = {
    onFocus(event) {
      setEditing(true);
      onFocus?.(event);
    },
    onBlur(event) {
      setEditing(false);
      onBlur?.(event);
    },
  };
  return { editing, handlers };
}
