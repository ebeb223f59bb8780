import { createContext, type ReactNode, useContext, useMemo } from "react";
import { useWindowDimensions } from "react-native";
import { type DesignTokens, type Palette, tokens } from "./tokens";

export interface Theme {
  tk: DesignTokens;
  c: Palette;
  width: number;
  height: number;
  /** Horizontal padding of phone screens. */
  gutter: number;
}

const ThemeContext = createContext<Theme | null>(null);

export function ThemeProvider({ children }: { children: ReactNode }) {
  const { width, height } = useWindowDimensions();
  const theme = useMemo<Theme>(
    () => ({ tk: tokens, c: tokens.color, width, height, gutter: tokens.space[4] }),
    [width, height],
  );
  return <ThemeContext value={theme}>{children}</ThemeContext>;
}

export function useTheme(): Theme {
  const theme = useContext(ThemeContext);
  if (!theme) throw new Error("ThemeProvider missing");
  return theme;
}
