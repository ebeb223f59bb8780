import { Text, type TextProps } from "react-native";
import { ltrIsolate } from "vyx-common/i18n";

interface NumProps extends TextProps {
  children: string;
}

/** For scores, times and codes, which keep their order in Arabic. */
export const Num = ({ children, ...props }: NumProps) => <Text {...props}>{ltrIsolate(children)}</Text>;
