import { Modal, Pressable, ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../icon";
import { PressArea } from "../press-area";
import { useTheme } from "../theme";
import { tokens } from "../tokens";
import { typeStyle } from "../type-style";

export interface Choice {
  value: string;
  label: string;
}

interface ChoiceSheetProps {
  visible: boolean;
  title: string;
  choices: readonly Choice[];
  selected?: string;
  onPick: (value: string) => void;
  onClose: () => void;
}

const LIST_HEIGHT = 420;

interface ChoiceRowProps {
  choice: Choice;
  selected: boolean;
  onPress: () => void;
}

function ChoiceRow({ choice, selected, onPress }: ChoiceRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityState={{ selected }}
      hasTVPreferredFocus={selected}
      onPress={onPress}
      testID={`choice-${choice.value}`}
      style={({ pressed }) => [styles.choice, { backgroundColor: pressed ? c.cardHover : "transparent" }]}
    >
      <Text style={[typeStyle(locale, "body"), { color: selected ? c.brand : c.ink }]}>{choice.label}</Text>
      {selected && <Icon name="check" size={20} color={c.brand} />}
    </PressArea>
  );
}

/** Slides up from the bottom; every way out of it closes it. */
export function ChoiceSheet({ visible, title, choices, selected, onPick, onClose }: ChoiceSheetProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { bottom } = useSafeAreaInsets();
  const pick = (value: string) => {
    onPick(value);
    onClose();
  };
  return (
    <Modal transparent animationType="slide" visible={visible} onRequestClose={onClose}>
      <Pressable
        // A remote would never get past something as large as the screen.
        focusable={false}
        accessibilityLabel={title}
        onPress={onClose}
        style={[StyleSheet.absoluteFill, { backgroundColor: c.scrim }]}
      />
      <View style={[styles.sheet, { backgroundColor: c.raised, paddingBottom: bottom + tokens.space[4] }]}>
        <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
          {title}
        </Text>
        <ScrollView style={styles.list}>
          {choices.map((choice) => (
            <ChoiceRow
              key={choice.value}
              choice={choice}
              selected={choice.value === selected}
              onPress={() => pick(choice.value)}
            />
          ))}
        </ScrollView>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  sheet: {
    marginTop: "auto",
    gap: tokens.space[2],
    paddingTop: tokens.space[4],
    paddingHorizontal: tokens.space[4],
    borderTopLeftRadius: tokens.radius.lg,
    borderTopRightRadius: tokens.radius.lg,
  },
  list: { flexGrow: 0, maxHeight: LIST_HEIGHT },
  choice: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: tokens.size.targetMin,
    paddingHorizontal: tokens.space[3],
    borderRadius: tokens.radius.md,
  },
});
