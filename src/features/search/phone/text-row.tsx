import { StyleSheet } from "react-native";
import type { Highlight } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { Highlighted } from "./highlighted";

interface TextRowProps {
  icon: IconName;
  text: string;
  highlight?: Highlight;
  testID: string;
  onPress(): void;
}

/** A query that a press puts into the field. */
export function TextRow({ icon, text, highlight, testID, onPress }: TextRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={text}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.cardHover }]}
    >
      <Icon name={icon} size={20} color={c.muted} />
      <Highlighted
        numberOfLines={1}
        text={text}
        highlight={highlight}
        style={[typeStyle(locale, "body"), styles.text, { color: c.ink }]}
      />
    </PressArea>
  );
}

const styles = StyleSheet.create({
  row: {
    flex: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: SIZES.search.recentRow,
  },
  text: { flex: 1 },
});
