import { Text, type TextProps } from "react-native";
import { ltrIsolate } from "vyx-common/i18n";

interface NumProps extends TextProps {
  children: string;
}

/** Scores, times and codes keep their order between Arabic words too. */
export const Num = ({ children, ...props }: NumProps) => <Text {...props}>{ltrIsolate(children)}</Text>;
