import { useContext } from "react";
import { Button, type ButtonProps } from "../controls/button";
import { FormContext } from "./form-context";
import { FORM } from "./form-metrics";

export function FormButton(props: Omit<ButtonProps, "size" | "labelSize" | "ref">) {
  const { variant = "primary", onPress } = props;
  const context = useContext(FormContext);
  const form = variant === "primary" ? context : undefined;
  const submit = () => {
    onPress?.();
    form?.submitted();
  };
  return <Button {...props} ref={form?.button} onPress={submit} size="lg" labelSize={FORM.button} />;
}
