import { Text, View } from "react-native";
import { NOTIFY_COPY, NOTIFY_KEYS, reminderMeta } from "vyx-common/models/account";
import type { Reminder } from "vyx-common/models/service";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { SwitchRow } from "../../../ui/form/switch-row";
import { Unavailable } from "../../../ui/status/unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { AccountGroup, Caption, GroupCard, ListRow, Loaded } from "./account-group";
import type { GroupProps } from "./use-account-page";

function ReminderRows({ page, reminders }: GroupProps & { reminders: readonly Reminder[] }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { busy, dropReminder } = page;
  if (reminders.length === 0) {
    return (
      <Text testID="account-reminders-empty" style={[typeStyle(locale, "body"), { color: c.muted }]}>
        {t("account.remindersEmpty")}
      </Text>
    );
  }
  return (
    <GroupCard>
      {reminders.map((reminder, index) => (
        <ListRow
          key={reminder.id}
          testID={`account-reminder-${index + 1}`}
          icon="bell"
          title={reminder.name}
          meta={reminderMeta(reminder, locale)}
        >
          <Button
            label={t("account.reminderRemove")}
            accessibilityLabel={t("account.reminderRemoveFor", { name: reminder.name })}
            variant="ghost"
            size="sm"
            busy={busy === `reminder-${reminder.id}`}
            onPress={() => void dropReminder(reminder)}
          />
        </ListRow>
      ))}
    </GroupCard>
  );
}

function Reminders({ page }: GroupProps) {
  const { t } = useI18n();
  return (
    <View testID="account-reminders" style={{ alignItems: "stretch", gap: tokens.space[3] }}>
      <Caption>{t("account.reminders")}</Caption>
      <Loaded slot={page.reminders} onRetry={page.reload} failureID="account-reminders-error">
        {(reminders) => <ReminderRows page={page} reminders={reminders} />}
      </Loaded>
      <Button
        testID="account-guide"
        label={t("account.openGuide")}
        variant="ghost"
        size="sm"
        icon="calendar"
        style={{ alignSelf: "flex-start" }}
        onPress={() => page.navigate("Tabs", { screen: "Live" })}
      />
    </View>
  );
}

export function NotificationsGroup({ page }: GroupProps) {
  const { t } = useI18n();
  const { reminders } = useToggles();
  const { available, preferences, reload, changePreferences } = page;
  return (
    <AccountGroup title={t("account.notifications")} testID="account-notifications">
      {available ? (
        <>
          <Loaded slot={preferences} onRetry={reload} failureID="account-prefs-error">
            {({ notifications }) => (
              <GroupCard>
                {NOTIFY_KEYS.map((key) => (
                  <SwitchRow
                    key={key}
                    roomy
                    testID={NOTIFY_COPY[key].testID}
                    label={t(NOTIFY_COPY[key].label)}
                    help={t(NOTIFY_COPY[key].help)}
                    value={notifications[key] === true}
                    onChange={(value) => void changePreferences({ notifications: { [key]: value } })}
                  />
                ))}
              </GroupCard>
            )}
          </Loaded>
          {reminders && <Reminders page={page} />}
        </>
      ) : (
        <Unavailable cap="account" inline />
      )}
    </AccountGroup>
  );
}
