/*
 * Shows what the phone tells the viewer about its state: connection banners, unavailable features,
 * empty and failed pages, the band for children, progress bars and a toast. The notices are fixed
 * by made-up props, and their buttons do nothing. The toast alone has state, since it has to be
 * called up and dismissed to be seen.
 */
import { useCallback, useState } from "react";
import { View } from "react-native";
import type { FeatureState } from "vyx-common/models/availability";
import { useI18n } from "../../app/locale-provider";
import { Button } from "../../ui/controls/button";
import { ProgressBar } from "../../ui/controls/progress-bar";
import { EmptyState } from "../../ui/status/empty-state";
import { ErrorState } from "../../ui/status/error-state";
import { KidsBand } from "../../ui/status/kids-band";
import { OnlineBannerView } from "../../ui/status/offline-banner";
import { Toast } from "../../ui/status/toast";
import { UnavailableView } from "../../ui/status/unavailable";
import { Section } from "./phone-section";

/**
 * This and the next one share the state "unavailable" and differ in reason and message, which lets
 * the same view be compared for a lost connection and a failing service.
 */
const OFFLINE: FeatureState = {
  state: "unavailable",
  reason: "no-internet",
  messageKey: "state.offline.title",
};
const DOWN: FeatureState = {
  state: "unavailable",
  reason: "service-unavailable",
  messageKey: "unavailable.signIn",
};

/**
 * The end is earlier in the day than the start, so the span runs past midnight.
 */
const BEDTIME = { start: "20:30", end: "07:00" };

/**
 * The band's figures have different units: a limit of 60 minutes is 3600 seconds, so 2900 seconds
 * watched leave 700, a little under 12 minutes.
 */
export function Notices() {
  const { t } = useI18n();
  const nothing = () => {};
  return (
    <>
      <Section name="OnlineBannerView" wide>
        <OnlineBannerView state="no-internet" onRetry={nothing} />
        <OnlineBannerView state="no-internet" busy />
        <OnlineBannerView state="recovered" />
      </Section>
      <Section name="UnavailableView">
        <UnavailableView inline cap="search" feature={OFFLINE} onRetry={nothing} />
        <UnavailableView inline cap="signIn" feature={DOWN} onRetry={nothing} busy />
      </Section>
      <Section name="EmptyState">
        <EmptyState
          title={t("state.maintenance.title")}
          message={t("state.maintenance.body")}
          action={{ label: t("common.retry"), onPress: nothing, variant: "primary" }}
          secondaryAction={{ label: t("state.paused.action"), onPress: nothing }}
        />
      </Section>
      <Section name="ErrorState">
        <ErrorState onRetry={nothing} />
      </Section>
      <Section name="KidsBand">
        <KidsBand policy={{ bedtime: BEDTIME, dailyLimitMin: 60, watchedTodaySec: 2900 }} />
        <KidsBand failed />
      </Section>
      <Section name="ProgressBar">
        <ProgressBar percent={0} />
        <ProgressBar percent={34} />
        <ProgressBar percent={100} />
      </Section>
    </>
  );
}

export function Toasts() {
  const { t } = useI18n();
  const [visible, show] = useState(false);
  // The empty dependency list keeps one function for the component's life, so an effect that
  // depends on onDismiss has no cause to run again at each render. The toast's action uses it too,
  // which makes undo close the toast and nothing more.
  const hide = useCallback(() => show(false), []);
  const undo = { label: t("mystuff.undo"), onPress: hide };
  return (
    <Section name="Toast">
      <View style={{ height: 200, justifyContent: "flex-start" }}>
        <Button variant="secondary" size="md" label={t("common.retry")} onPress={() => show(true)} />
        <Toast message={t("title.shareFailed")} visible={visible} onDismiss={hide} action={undo} />
      </View>
    </Section>
  );
}
