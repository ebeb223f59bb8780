import { type ReactNode, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { stageStep } from "vyx-common/models/navigation";
import { safeFrame } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { useSessionState } from "../../../app/session/session-provider";
import { type Navigate, useGateNavigation } from "../../../app/session/sign-in-gates";
import { useAuthStage } from "../../../app/session/use-auth-stage";
import { FocusZone, trapAlongRow } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { TvUnavailable } from "../../../ui/status/tv-unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { switchProfileLabel } from "../../../ui/tv/spoken-label";
import { TvButton } from "../../../ui/tv/tv-button";
import { LanguageRow } from "./language-row";
import { canSignOut, offersSignOut, PROFILE_ROUTE, profileLine, type SignOutState } from "./tv-account-rules";

const { TvAccount: order } = TV_SCREENS;

/** Buttons as wide as their labels. Sideways, only the side navigation is reached from here. */
const Line = ({ children }: { children: ReactNode }) => (
  <FocusZone remember={false} trap={trapAlongRow({ start: false, end: true })} style={styles.line}>
    {children}
  </FocusZone>
);

function SwitchProfile({ isFirst }: { isFirst: boolean }) {
  const { me } = useSessionState();
  const { locale, t } = useI18n();
  const { navigate }: { navigate: Navigate } = useGateNavigation();
  const stage = useAuthStage();
  const { available, beforeAction } = useAvailability("account");
  // The button and the notice hand the focus to each other, and take it from nobody else.
  const [isHeld, setHeld] = useState(false);
  const takesFocus = isFirst || isHeld;
  const label = t("account.switchProfile");
  return (
    <View style={styles.line} onFocus={() => setHeld(true)} onBlur={() => setHeld(false)}>
      {available ? (
        <TvButton
          target={takesFocus ? order.target("profile") : { testID: order.testID("profile") }}
          label={label}
          accessibilityLabel={switchProfileLabel(label, profileLine(me) ?? undefined)}
          lang={locale}
          onPress={() => {
            // An account without a profile has none to choose from.
            if (beforeAction().state === "available") navigate(stageStep(stage) ?? PROFILE_ROUTE);
          }}
        />
      ) : (
        <TvUnavailable
          cap="account"
          target={{ testID: order.testID("unavailableRetry") }}
          initial={takesFocus}
        />
      )}
    </View>
  );
}

function SignOut() {
  const { me, signOut } = useSessionState();
  const { locale, t } = useI18n();
  const [state, setState] = useState<SignOutState>("idle");
  if (!offersSignOut(me)) return null;

  async function press() {
    if (!canSignOut(state, me)) return;
    setState("signing-out");
    await signOut().catch(() => {});
    setState("idle");
  }

  const isBusy = state === "signing-out";
  return (
    <Line>
      <TvButton
        target={order.target("signOut")}
        label={t(isBusy ? "tvAccount.signingOut" : "account.signOutDevice")}
        lang={locale}
        busy={isBusy}
        onPress={() => void press()}
      />
    </Line>
  );
}

/** The television's account page. */
export function TvAccount() {
  const theme = useTheme();
  const { locale, t } = useI18n();
  const { navigate } = useGateNavigation();
  const { scale, type } = useTvType();
  const { c } = theme;
  const gap = Math.round(tokens.space[8] * scale);
  // A viewer who comes back finds the focus where it was.
  const [wasEntered, setWasEntered] = useState(false);
  return (
    <View
      testID="tv-account"
      onFocus={() => setWasEntered(true)}
      style={[styles.screen, { gap, paddingVertical: safeFrame(theme).y, backgroundColor: c.ground }]}
    >
      <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
        {t("nav.account")}
      </Text>
      <SwitchProfile isFirst={!wasEntered} />
      <View style={{ gap: gap / 2 }}>
        <Text accessibilityRole="header" style={[type("tv_label"), { color: c.muted }]}>
          {t("account.language")}
        </Text>
        <Line>
          <LanguageRow gap={gap / 2} />
        </Line>
      </View>
      <Line>
        <TvButton
          target={order.target("privacy")}
          label={t("consent.settings")}
          lang={locale}
          onPress={() => navigate("Privacy")}
        />
      </Line>
      <SignOut />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: tokens.space[24] },
  line: { flexDirection: "row" },
});
