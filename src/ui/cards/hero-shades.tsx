import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet } from "react-native";
import { withAlpha } from "../theme/colour";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

const FOOT_SHARE = 0.62;

interface HeroShadesProps {
  /** Height of the picture. */
  height: number;
  /** Safe-area inset. */
  topInset: number;
  /** The ground's opacity between the foot's clear upper edge and its solid end. */
  middle: { at: number; opacity: number };
}

/** Keeps the top bar and the texts readable over any picture. */
export function HeroShades({ height, topInset, middle }: HeroShadesProps) {
  const { c } = useTheme();
  return (
    <>
      <LinearGradient
        pointerEvents="none"
        colors={[withAlpha(c.ground, 0.55), withAlpha(c.ground, 0)]}
        style={[styles.top, { height: topInset + tokens.size.targetMin + tokens.space[6] }]}
      />
      <LinearGradient
        pointerEvents="none"
        colors={[withAlpha(c.ground, 0), withAlpha(c.ground, middle.opacity), c.ground]}
        locations={[0, middle.at, 1]}
        style={[styles.foot, { height: Math.round(height * FOOT_SHARE) }]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  top: { position: "absolute", top: 0, start: 0, end: 0 },
  foot: { position: "absolute", bottom: 0, start: 0, end: 0 },
});
