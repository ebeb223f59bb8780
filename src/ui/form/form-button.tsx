import { Button, type ButtonProps } from "../controls/button";
import { FORM } from "./form-metrics";

export const FormButton = (props: Omit<ButtonProps, "size" | "labelSize">) => (
  <Button {...props} size="lg" labelSize={FORM.button} />
);
