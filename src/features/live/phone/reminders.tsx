import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { useSingleRemoval } from "../../../ui/controls/use-single-removal";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { LiveData } from "../use-live-data";

const { removeButton: REMOVE } = SIZES.live;

export function Reminders({
  reminders,
  time,
  dayWord,
  remove,
}: Pick<LiveData, "reminders" | "time" | "dayWord" | "remove">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const removeOne = useSingleRemoval((id) => void remove(id));
  const meta = [typeStyle(locale, "meta"), { color: c.muted }];
  return (
    <View testID="live-reminders" style={styles.section}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
        {t("live.reminders")}
      </Text>
      {!reminders?.length && (
        <Text testID="live-reminders-empty" style={meta}>
          {t("live.remindersEmpty")}
        </Text>
      )}
      {reminders?.map(({ id, name, start, channel }, index) => (
        <View key={id} testID={index === 0 ? "reminder-row-first" : `reminder-row-${id}`} style={styles.row}>
          <Icon name="bell" size={20} color={c.brand} />
          <View style={styles.texts}>
            <Text numberOfLines={1} style={[typeStyle(locale, "body", 500), { color: c.ink }]}>
              {name}
            </Text>
            <Text style={meta}>
              {t("live.reminderMeta", { channel: channel.name, day: dayWord(start), time: time(start) })}
            </Text>
          </View>
          <PressArea
            accessibilityRole="button"
            accessibilityLabel={t("live.removeReminder", { title: name })}
            testID={index === 0 ? "reminder-remove-first" : `reminder-remove-${id}`}
            onPress={() => removeOne(id)}
            style={styles.remove}
          >
            <Icon name="close" size={20} color={c.muted} />
          </PressArea>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: tokens.space[3] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  texts: { flex: 1 },
  remove: {
    width: REMOVE,
    height: REMOVE,
    borderRadius: REMOVE / 2,
    alignItems: "center",
    justifyContent: "center",
  },
});
