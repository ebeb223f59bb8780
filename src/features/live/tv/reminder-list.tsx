import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { Reminder } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { useFocusAfter } from "../../../tv/use-focus-after";
import { Icon } from "../../../ui/controls/icon";
import { useTheme } from "../../../ui/theme/theme";
import type { LiveFocus } from "./create-live-focus";
import type { LiveScroll } from "./create-live-scroll";
import { FocusCell, type FocusCellProps } from "./focus-cell";
import type { LiveLayout } from "./live-layout";

interface ReminderListProps {
  reminders: readonly Reminder[];
  /** The programme whose reminder couldn't be removed. */
  notRemoved: string | undefined;
  /** Shown in the row of `notRemoved`. */
  error: string | null;
  layout: LiveLayout;
  focus: LiveFocus;
  scroll: LiveScroll;
  preferred: boolean;
  time(iso: string): string;
  dayWord(iso: string): string;
  onRemove(programmeId: string): void;
}

/** Board px. */
const ICON = 32;

function ReminderCell(props: FocusCellProps) {
  const noteFocus = useFocusAfter(props.focus.heir);
  return <FocusCell {...props} onFocus={() => noteFocus(true)} onBlur={() => noteFocus(false)} />;
}

export const ReminderList = memo(function ReminderList(props: ReminderListProps) {
  const { reminders, notRemoved, error, layout, focus, scroll, preferred, time, dayWord, onRemove } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const { type, scale } = useTvType();
  const { gap, rowGap, cellPad, reminder: height, progressMax } = layout;
  const icon = ICON * scale;
  return (
    <View testID="tv-live-reminders" onLayout={scroll.onLayoutOf("reminders")} style={{ gap }}>
      <Text accessibilityRole="header" style={[type("tv_heading"), { color: c.ink }]}>
        {t("live.reminders")}
      </Text>
      {reminders.length === 0 && (
        <Text testID="tv-live-reminders-empty" style={[type("tv_body"), { color: c.muted }]}>
          {t("tvLive.remindersEmpty")}
        </Text>
      )}
      <View onLayout={scroll.onLayoutOf("list")} style={{ gap: rowGap }}>
        {reminders.map(({ id, name, start, channel }, index) => (
          <ReminderCell
            key={id}
            focus={focus}
            at={{ target: "reminderRemove", index }}
            preferred={preferred && index === 0}
            label={t("live.removeReminder", { title: name })}
            onPress={() => onRemove(id)}
            grows={false}
            style={{ height, maxWidth: 2 * progressMax, backgroundColor: c.raised }}
          >
            <View style={[styles.row, { paddingHorizontal: cellPad, gap: rowGap }]}>
              <Icon name="bell" size={icon} color={c.brand} />
              <View style={styles.texts}>
                <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
                  {name}
                </Text>
                {id === notRemoved ? (
                  <Text
                    numberOfLines={1}
                    accessibilityLiveRegion="polite"
                    testID="tv-live-reminder-error"
                    style={[type("tv_label"), { color: c.danger }]}
                  >
                    {error}
                  </Text>
                ) : (
                  <Text numberOfLines={1} style={[type("tv_label", 400), { color: c.muted }]}>
                    {t("live.reminderMeta", {
                      channel: channel.name,
                      day: dayWord(start),
                      time: time(start),
                    })}
                  </Text>
                )}
              </View>
              <Icon name="close" size={icon} color={c.muted} />
            </View>
          </ReminderCell>
        ))}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", alignItems: "center" },
  texts: { flex: 1 },
});
