import { ScrollView, StyleSheet } from "react-native";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { Buttons, Fields } from "./tv-buttons";
import { Rails, StateTiles } from "./tv-rails";

/** Every control of the TV layouts in its states, for those who work on them. */
export function TvGallery() {
  const { c } = useTheme();
  return (
    <ScrollView
      testID="tv-gallery"
      style={{ backgroundColor: c.ground }}
      contentContainerStyle={styles.content}
    >
      <Buttons />
      <Fields />
      <Rails />
      <StateTiles />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { gap: tokens.space[12], paddingVertical: tokens.space[8] } });
