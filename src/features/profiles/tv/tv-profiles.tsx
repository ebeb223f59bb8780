import { useEffect, useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { askedPin, type PinPurpose } from "vyx-common/models/profiles";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { endSignIn } from "../../../app/session/guest-place";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { type FocusNodes, useFocusNodes } from "../../../tv/focus-nodes";
import { avatarReach } from "../../../tv/focus-reach";
import { claimFocus } from "../../../tv/focus-request";
import { nodeTarget } from "../../../tv/node-target";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { TvBrandHeader } from "../../../ui/brand/tv-brand-header";
import { TvUnavailable } from "../../../ui/status/tv-unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { useFreshProfiles } from "../use-fresh-profiles";
import { pinErrorText, usePickProfile } from "../use-pick-profile";
import { PinPanel } from "./pin-panel";
import { pinPanelLayout } from "./pin-panel-layout";
import { ProfileTile } from "./profile-tile";
import { profilesLayout, ringClear } from "./profiles-layout";

/** A profile that waits for its PIN. */
interface Choice {
  profile: Profile;
  purpose: PinPurpose;
}

const { target } = TV_SCREENS.TvProfiles;

/** Gives focus to the tile that had it last, whenever the tiles can take it again. */
function useTileFocus(nodes: FocusNodes, first: string | undefined, takesFocus: boolean) {
  const last = useRef(first);
  const hasFocus = useRef(false);
  useEffect(() => {
    if (!takesFocus || last.current === undefined) return;
    hasFocus.current = false;
    return claimFocus(nodeTarget(nodes, last.current), () => hasFocus.current);
  }, [nodes, takesFocus]);
  return (profileId: string) => {
    last.current = profileId;
    hasFocus.current = true;
  };
}

export function TvProfiles() {
  const theme = useTheme();
  const { c } = theme;
  const { t } = useI18n();
  const { type } = useTvType();
  const navigation = useGateNavigation();
  const { profiles, activeProfile, selectProfile } = useSessionState();
  const { available } = useFreshProfiles();
  const nodes = useFocusNodes();

  const [choice, setChoice] = useState<Choice | null>(null);
  const firstIndex = Math.max(
    0,
    profiles.findIndex(({ id }) => id === activeProfile?.id),
  );
  const [entered, setEntered] = useState(false);
  const { pick, busy, error } = usePickProfile(navigation, false, (profile) =>
    setChoice({ profile, purpose: askedPin(activeProfile, profile) }),
  );
  const showsTiles = available || choice !== null;
  const onTileFocus = useTileFocus(nodes, profiles[firstIndex]?.id, available && choice === null);

  const check =
    ({ profile }: Choice) =>
    (pin: string) =>
      selectProfile(profile.id, pin).catch((failure: unknown) => {
        throw new Error(pinErrorText(t, failure));
      });

  const layout = profilesLayout(theme);
  const labels = choice && [
    t("tvProfiles.chooseAnother"),
    t("tvProfiles.continueAs", { name: choice.profile.name }),
  ];
  const panel = pinPanelLayout(theme, labels ?? []);
  const gap = choice ? layout.pinGap : layout.sectionGap;
  const reach = Math.max(avatarReach(layout.avatar), choice ? panel.ringOuter : 0);
  const markOf = ({ id }: Profile) => choice && (id === choice.profile.id ? "chosen" : "dim");

  return (
    <View
      testID="tv-profiles"
      style={[
        styles.screen,
        {
          gap: layout.headerGap,
          paddingHorizontal: layout.frame.x,
          paddingTop: layout.top,
          paddingBottom: layout.bottom,
          backgroundColor: c.ground,
        },
      ]}
    >
      <TvBrandHeader wordmark={layout.wordmark} />
      <View style={[styles.content, { gap }]}>
        <View style={[styles.texts, { gap: layout.textGap }]}>
          <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
            {t("whos.title")}
          </Text>
          {!choice && available && (
            <Text style={[type("tv_label"), styles.centred, { color: c.muted }]}>
              {t("tvProfiles.helper")}
            </Text>
          )}
        </View>
        {showsTiles ? (
          <View style={[styles.tiles, { gap: layout.gap, marginTop: ringClear(gap, reach) }]}>
            {profiles.map((profile, index) => (
              <ProfileTile
                key={profile.id}
                ref={nodes.ref(profile.id)}
                profile={profile}
                target={target("profile", { index, initialIndex: entered ? -1 : firstIndex })}
                layout={layout}
                ring={panel}
                mark={markOf(profile)}
                busy={busy}
                onPress={() => pick(profile)}
                onFocus={() => {
                  setEntered(true);
                  onTileFocus(profile.id);
                }}
              />
            ))}
          </View>
        ) : (
          <TvUnavailable cap="account" target={target("unavailableRetry")} />
        )}
        {choice && (
          <PinPanel
            key={choice.profile.id}
            heading={t(choice.purpose.kind === "exit" ? "pin.exitTitle" : "pin.title", {
              name: choice.purpose.profile.name,
            })}
            name={choice.profile.name}
            check={check(choice)}
            onCancel={() => setChoice(null)}
            onContinue={() => endSignIn(navigation)}
            layout={panel}
          />
        )}
        {!choice && available && (
          <View style={[styles.texts, { gap: layout.textGap }]}>
            {error && (
              <Text
                accessibilityLiveRegion="polite"
                testID="whos-error"
                style={[type("tv_label"), styles.centred, { color: c.danger }]}
              >
                {error}
              </Text>
            )}
            <Text style={[type("tv_label"), styles.centred, { color: c.muted }]}>{t("tvProfiles.note")}</Text>
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { flex: 1, alignItems: "center", justifyContent: "center" },
  texts: { alignItems: "center" },
  centred: { textAlign: "center" },
  tiles: { flexDirection: "row", alignItems: "flex-start", justifyContent: "center" },
});
