import { useContext } from "react";
import { Button, type ButtonProps } from "../controls/button";
import { FormButtonRef } from "./form-body";
import { FORM } from "./form-metrics";

export function FormButton(props: Omit<ButtonProps, "size" | "labelSize" | "ref">) {
  const submit = useContext(FormButtonRef);
  const { variant = "primary" } = props;
  return (
    <Button {...props} ref={variant === "primary" ? submit : undefined} size="lg" labelSize={FORM.button} />
  );
}
