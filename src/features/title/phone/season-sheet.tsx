import { Modal, Pressable, ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { TitlePage } from "vyx-common/models/content";
import { seasonLabel, seasonNote } from "vyx-common/models/title";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/icon";
import { PressArea } from "../../../ui/press-area";
import { SIZES } from "../../../ui/sizes";
import { useTheme } from "../../../ui/theme";
import { tokens } from "../../../ui/tokens";
import { typeStyle } from "../../../ui/type-style";

type Season = TitlePage["seasons"][number];

interface SeasonSheetProps {
  visible: boolean;
  seasons: readonly Season[];
  /** The number of the season on show. */
  selected: number | undefined;
  onPick: (season: number) => void;
  onClose: () => void;
}

const { grip: GRIP, option: OPTION } = SIZES.title;
/** Of the window's height. */
const LIST_SHARE = 0.6;

function SeasonOption({
  season,
  selected,
  onPress,
}: {
  season: Season;
  selected: boolean;
  onPress: () => void;
}) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityState={{ selected }}
      onPress={onPress}
      testID={`season-option-${season.number}`}
      style={styles.option}
    >
      <View style={styles.texts}>
        <Text
          style={[typeStyle(locale, "body", selected ? 500 : 400), { color: selected ? c.brand : c.ink }]}
        >
          {seasonLabel(season, t)}
        </Text>
        <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>{seasonNote(season, locale, t)}</Text>
      </View>
      {selected && <Icon name="check" color={c.brand} />}
    </PressArea>
  );
}

export function SeasonSheet({ visible, seasons, selected, onPick, onClose }: SeasonSheetProps) {
  const { c, height } = useTheme();
  const { locale, t } = useI18n();
  const { bottom } = useSafeAreaInsets();
  return (
    <Modal transparent animationType="slide" visible={visible} onRequestClose={onClose}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t("title.close")}
        onPress={onClose}
        style={[StyleSheet.absoluteFill, { backgroundColor: c.scrimStrong }]}
      />
      <View
        testID="season-sheet"
        style={[styles.sheet, { backgroundColor: c.raised, paddingBottom: bottom + tokens.space[8] }]}
      >
        <View style={[styles.grip, { backgroundColor: c.line }]} />
        <View style={styles.header}>
          <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
            {t("title.chooseSeason")}
          </Text>
          <PressArea
            accessibilityRole="button"
            accessibilityLabel={t("title.close")}
            onPress={onClose}
            testID="season-sheet-close"
            style={styles.close}
          >
            <Icon name="close" color={c.ink} />
          </PressArea>
        </View>
        <ScrollView
          accessibilityRole="radiogroup"
          accessibilityLabel={t("title.chooseSeason")}
          style={[styles.list, { maxHeight: height * LIST_SHARE }]}
        >
          {seasons.map((season) => (
            <SeasonOption
              key={season.id}
              season={season}
              selected={season.number === selected}
              onPress={() => onPick(season.number)}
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
    paddingTop: tokens.space[2],
    paddingHorizontal: tokens.space[4],
    borderTopLeftRadius: tokens.radius.xl,
    borderTopRightRadius: tokens.radius.xl,
  },
  grip: { ...GRIP, alignSelf: "center", borderRadius: GRIP.height / 2 },
  header: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  close: {
    alignItems: "center",
    justifyContent: "center",
    width: tokens.size.targetMin,
    height: tokens.size.targetMin,
  },
  list: { flexGrow: 0 },
  option: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: OPTION,
    paddingVertical: tokens.space[2],
  },
  texts: { flex: 1 },
});
