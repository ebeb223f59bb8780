import { Pressable, StyleSheet } from "react-native";

interface ShadeProps {
  /** Read out as a button's. */
  label: string;
  color: string;
  /** Without it the viewer has to answer what lies over the shade. */
  onPress?: () => void;
}

/** Darkens the page behind a sheet, and closes the sheet. */
export const Shade = ({ label, color, onPress }: ShadeProps) => (
  <Pressable
    // A remote would never get past something as large as the screen.
    focusable={false}
    accessibilityRole="button"
    accessibilityLabel={label}
    disabled={!onPress}
    onPress={onPress}
    style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
  />
);
