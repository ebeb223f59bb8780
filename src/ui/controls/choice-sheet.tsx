import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { BottomSheet } from "./bottom-sheet";
import { Icon } from "./icon";
import { PressArea } from "./press-area";
import { SheetBody } from "./sheet-body";
import { SheetHeader } from "./sheet-header";
import { useSelectedInSight } from "./use-selected-in-sight";

export interface Choice {
  value: string;
  label: string;
  note?: string;
  testID?: string;
}

interface ChoiceSheetProps {
  visible: boolean;
  title: string;
  choices: readonly Choice[];
  selected?: string;
  onPick: (value: string) => void;
  onClose: () => void;
  /** For a sheet over a page of pictures, which has a grip and a button that closes it. */
  closeLabel?: string;
  testID?: string;
}

const LIST_HEIGHT = 420;
const CHOICE_PADDING = tokens.space[3];

interface ChoiceRowProps {
  choice: Choice;
  selected: boolean;
  onPress: () => void;
}

function ChoiceRow({ choice, selected, onPress }: ChoiceRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { value, label, note, testID = `choice-${value}` } = choice;
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityState={{ selected }}
      hasTVPreferredFocus={selected}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.choice, { backgroundColor: pressed ? c.cardHover : "transparent" }]}
    >
      <View style={styles.texts}>
        <Text
          style={[typeStyle(locale, "body", selected ? 500 : 400), { color: selected ? c.brand : c.ink }]}
        >
          {label}
        </Text>
        {note && <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>{note}</Text>}
      </View>
      {selected && <Icon name="check" size={20} color={c.brand} />}
    </PressArea>
  );
}

type ChoicesProps = Pick<ChoiceSheetProps, "title" | "choices" | "selected" | "onPick">;

/** Remounted whenever its sheet opens, so it scrolls to the selected choice each time. */
function Choices({ title, choices, selected, onPick }: ChoicesProps) {
  const selectedIndex = choices.findIndex(({ value }) => value === selected);
  const sight = useSelectedInSight("y", selectedIndex, tokens.size.targetMin);
  return (
    <SheetBody
      {...sight.scroller}
      accessibilityRole="radiogroup"
      accessibilityLabel={title}
      style={styles.list}
    >
      {choices.map((choice, index) => (
        <View key={choice.value} {...sight.item(index)}>
          <ChoiceRow
            choice={choice}
            selected={index === selectedIndex}
            onPress={() => onPick(choice.value)}
          />
        </View>
      ))}
    </SheetBody>
  );
}

/** Slides up from the bottom; every way out of it closes it. */
export function ChoiceSheet(props: ChoiceSheetProps) {
  const { visible, title, choices, selected, onPick, onClose, closeLabel, testID } = props;
  const pick = (value: string) => {
    onPick(value);
    onClose();
  };
  return (
    <BottomSheet
      visible={visible}
      grip={closeLabel !== undefined}
      closeLabel={closeLabel ?? title}
      onClose={onClose}
      onPressOutside={onClose}
      testID={testID}
    >
      <SheetHeader
        title={title}
        closeLabel={closeLabel}
        closeID={testID && `${testID}-close`}
        onClose={onClose}
      />
      <Choices title={title} choices={choices} selected={selected} onPick={pick} />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  /** The choices' texts stand under the title. */
  list: { maxHeight: LIST_HEIGHT, marginHorizontal: -CHOICE_PADDING - SIZES.focusRing },
  choice: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: tokens.space[3],
    minHeight: tokens.size.targetMin,
    paddingHorizontal: CHOICE_PADDING,
    paddingVertical: tokens.space[1],
    borderRadius: tokens.radius.md,
  },
  /** Numbers would else stand on the left in Arabic too. */
  texts: { flexShrink: 1, alignItems: "flex-start" },
});
