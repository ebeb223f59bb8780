import { StyleSheet, View, type ViewProps } from "react-native";
import { useTheme } from "../theme/theme";
import type { ColourName } from "../theme/tokens";

const FALLBACKS = {
  bar: "surface",
  sheet: "raised",
  player: "playerChrome",
  overlay: "scrim",
  control: "cardHover",
} as const satisfies Record<string, ColourName>;

export type GlassRole = keyof typeof FALLBACKS;

/** Whether glass surfaces are drawn as glass: on no device so far. */
export const useGlass = (): boolean => false;

interface GlassSurfaceProps extends Omit<ViewProps, "role"> {
  role?: GlassRole;
  /** Stands in for the role's own colour where glass isn't drawn. */
  fallback?: string;
  /** Applies only where glass is drawn. */
  tint?: string;
}

export function GlassSurface({ role = "control", fallback, tint: _tint, style, ...view }: GlassSurfaceProps) {
  const { c } = useTheme();
  return <View {...view} style={[{ backgroundColor: fallback ?? c[FALLBACKS[role]] }, style]} />;
}

/** The glass inside a control, under its content. Only for controls that `useGlass` allows it. */
export const GlassFill = ({ radius, tint }: { radius: number; tint?: string }) => (
  <GlassSurface
    tint={tint}
    pointerEvents="none"
    style={[StyleSheet.absoluteFill, { borderRadius: radius }]}
  />
);

/** Surfaces that melt together when they are closer than `spacing`. */
export const GlassGroup = ({ spacing: _spacing, ...view }: ViewProps & { spacing?: number }) => (
  <View {...view} />
);
