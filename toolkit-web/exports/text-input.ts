/*
 * Renders react-native-web's text input through hostProps as a "field", with maxFontSizeMultiplier
 * taken out of the props and used only by scaledText for the style.
 */
import { createElement } from "react";
import type { TextInputProps } from "react-native";
import { TextInput as WebTextInput } from "react-native-web";
import { hostProps } from "../host-props";
import { scaledText } from "../text-scale";

const TextInput = ({ style, maxFontSizeMultiplier, ...props }: TextInputProps) =>
  createElement(
    WebTextInput,
    hostProps({ ...props, style: scaledText(style, maxFontSizeMultiplier) }, "field"),
  );

export default Object.assign(TextInput, { State: WebTextInput.State }) as unknown as typeof WebTextInput;
