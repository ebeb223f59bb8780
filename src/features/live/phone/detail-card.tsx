import type { Ref } from "react";
import { StyleSheet, Text, View } from "react-native";
import { detailAction, stateAt } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { LiveData, SelectedProgramme } from "../use-live-data";

interface DetailCardProps {
  ref: Ref<View>;
  selected: SelectedProgramme;
  data: LiveData;
  onPlay(params: { channelId: string; slotId?: string; startOver?: true }): void;
}

function Actions({ selected: { p, channel }, data, onPlay }: Omit<DetailCardProps, "ref">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { now, reminded, remindersOn, toggles, busy } = data;
  const channelId = channel.id;
  const action = detailAction(p, now, reminded.has(p.id), remindersOn, toggles.startOver);
  switch (action.kind) {
    case "watch":
      return (
        <View style={styles.actions}>
          <Button
            icon="play"
            label={t("live.watchLive")}
            testID="guide-watch-live"
            onPress={() => onPlay({ channelId })}
            style={styles.action}
          />
          {action.startOver && (
            <Button
              variant="secondary"
              icon="restart"
              label={t("live.startOver")}
              testID="guide-start-over"
              onPress={() => onPlay({ channelId, startOver: true })}
              style={styles.action}
            />
          )}
        </View>
      );
    case "catchup":
      return (
        <Button
          icon="play"
          label={t("live.catchUp")}
          testID="guide-catchup"
          onPress={() => onPlay({ channelId, slotId: p.id })}
        />
      );
    case "remind":
      return (
        <Button
          variant="secondary"
          icon={action.set ? "check" : "bell"}
          label={t(action.set ? "live.reminderSet" : "live.remindMe")}
          selected={action.set}
          busy={busy}
          testID="guide-remind"
          onPress={() => void data.toggleReminder(p)}
        />
      );
    case "none": {
      const state = stateAt(p, now);
      const isRemindersOff = toggles.reminders && !remindersOn && state === "later";
      const key = isRemindersOff ? "live.remindersOff" : state === "past" && "live.notInCatchUp";
      return key && <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>{t(key)}</Text>;
    }
  }
}

/** The programme that is selected in the guide, and what can be done with it. */
export function DetailCard({ ref, ...props }: DetailCardProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { time, dayWord, reminderError } = props.data;
  const { p, channel } = props.selected;
  return (
    <View
      ref={ref}
      collapsable={false}
      testID="guide-detail"
      accessibilityLiveRegion="polite"
      style={[styles.card, { backgroundColor: c.surface }]}
    >
      <Text style={[typeStyle(locale, "heading"), { color: c.ink }]}>{p.name}</Text>
      <Text style={[typeStyle(locale, "meta"), { color: c.muted }]}>
        {t("live.detailMeta", {
          channel: channel.name,
          number: channel.number,
          day: dayWord(p.start),
          start: time(p.start),
          end: time(p.end),
        })}
      </Text>
      <Actions {...props} />
      {reminderError !== null && (
        <Text testID="guide-detail-error" style={[typeStyle(locale, "meta"), { color: c.danger }]}>
          {reminderError}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: tokens.space[3], padding: tokens.space[4], borderRadius: tokens.radius.lg },
  /** Side by side where both labels fit whole. */
  actions: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[3] },
  action: { flexGrow: 1 },
});
