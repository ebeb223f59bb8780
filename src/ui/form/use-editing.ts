import { useContext, useState } from "react";
import type { TextInputProps } from "react-native";
import type { FieldTexts } from "./field";
import { FormContext } from "./form-context";

/** A text input's own properties; the field decides how it looks. */
export type EntryProps = Omit<TextInputProps, "style"> & FieldTexts;

type EditingProps = Pick<TextInputProps, "onFocus" | "onBlur" | "onSubmitEditing">;

/** Whether the input is being edited, and the handlers that keep track of it. */
export function useEditing({ onFocus, onBlur, onSubmitEditing }: EditingProps) {
  const form = useContext(FormContext);
  const [editing, setEditing] = useState(false);
  const handlers: EditingProps = {
    onFocus(event) {
      setEditing(true);
      onFocus?.(event);
    },
    onBlur(event) {
      setEditing(false);
      onBlur?.(event);
    },
    onSubmitEditing:
      onSubmitEditing &&
      ((event) => {
        onSubmitEditing(event);
        form?.submitted();
      }),
  };
  return { editing, handlers };
}
