import type { ReactNode } from "react";
import { View } from "react-native";
import { tokens } from "../theme/tokens";

type SpaceStep = `${keyof typeof tokens.space}`;

/** A column with even gaps, by a step of the spacing scale. */
export const Stack = ({ children, gap = "4" }: { children?: ReactNode; gap?: SpaceStep }) => (
  <View style={{ gap: tokens.space[gap] }}>{children}</View>
);
