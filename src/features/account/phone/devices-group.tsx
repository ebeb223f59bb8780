import { useState } from "react";
import { Alert } from "react-native";
import { devicesCountKey } from "vyx-common/i18n";
import { deviceMeta, deviceRowId, devicesView, type SignedInDevice } from "vyx-common/models/account";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import type { IconName } from "../../../ui/controls/icon";
import { Unavailable } from "../../../ui/status/unavailable";
import { AccountGroup, Caption, GroupCard, ListRow, Loaded } from "./account-group";
import type { GroupProps } from "./use-account-page";

const ICONS: Readonly<Record<string, IconName>> = { tv: "tv", web: "globe" };

function DeviceRow({ page, device, testID }: GroupProps & { device: SignedInDevice; testID: string }) {
  const { locale, t } = useI18n();
  const { name } = device;
  const ask = () =>
    Alert.alert(t("account.deviceSignOutTitle", { name }), t("account.deviceSignOutBody"), [
      { text: t("account.cancel"), style: "cancel" },
      {
        text: t("account.deviceSignOut"),
        style: "destructive",
        onPress: () => void page.signOutDevice(device),
      },
    ]);
  return (
    <ListRow
      testID={testID}
      icon={ICONS[device.platform] ?? "phone"}
      title={name}
      meta={deviceMeta(device, t, locale)}
    >
      <Button
        testID={`${testID}-signout`}
        label={t("account.deviceSignOut")}
        accessibilityLabel={t("account.deviceSignOutFor", { name })}
        variant="ghost"
        size="sm"
        busy={page.busy === `device-${device.id}`}
        onPress={ask}
      />
    </ListRow>
  );
}

interface DeviceListProps extends GroupProps {
  devices: readonly SignedInDevice[];
  expanded: boolean;
  onExpand: () => void;
}

function DeviceList({ page, devices, expanded, onExpand }: DeviceListProps) {
  const { locale, t } = useI18n();
  const { visible, hidden, showMore, total } = devicesView(devices, expanded);
  return (
    <>
      <Caption testID="account-devices-count">{t(devicesCountKey(total, locale), { n: total })}</Caption>
      {visible.length > 0 && (
        <GroupCard>
          {visible.map((device, index) => (
            <DeviceRow key={device.id} page={page} device={device} testID={deviceRowId(index)} />
          ))}
        </GroupCard>
      )}
      {showMore && (
        <Button
          testID="account-devices-more"
          label={t("account.devicesShowMore", { n: hidden })}
          variant="ghost"
          size="sm"
          onPress={onExpand}
        />
      )}
    </>
  );
}

export function DevicesGroup({ page }: GroupProps) {
  const { t } = useI18n();
  // Outlasts a list that fails to load.
  const [expanded, setExpanded] = useState(false);
  return (
    <AccountGroup title={t("account.devices")} testID="account-devices">
      {page.available ? (
        <Loaded slot={page.devices} onRetry={page.reload} failureID="account-devices-error">
          {(devices) => (
            <DeviceList
              page={page}
              devices={devices}
              expanded={expanded}
              onExpand={() => setExpanded(true)}
            />
          )}
        </Loaded>
      ) : (
        <Unavailable cap="account" inline />
      )}
    </AccountGroup>
  );
}
