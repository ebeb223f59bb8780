import { type ReactNode, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { useFocusNodes } from "../../../tv/focus-nodes";
import { avatarReach } from "../../../tv/focus-reach";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { TvBrandHeader } from "../../../ui/brand/tv-brand-header";
import { TvUnavailable } from "../../../ui/status/tv-unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { usePickProfile } from "../use-pick-profile";
import { pinPanelLayout } from "./pin-panel-layout";
import { PinStep } from "./pin-step";
import { ProfileTile } from "./profile-tile";
import { profilesLayout, ringClear } from "./profiles-layout";
import { useNewestProfiles } from "./use-newest-profiles";
import { useTileFocus } from "./use-tile-focus";

const { target } = TV_SCREENS.TvProfiles;

function Hint({ children, error = false }: { children: ReactNode; error?: boolean }) {
  const { c } = useTheme();
  const { type } = useTvType();
  return (
    <Text
      accessibilityLiveRegion={error ? "polite" : undefined}
      testID={error ? "whos-error" : undefined}
      style={[type("tv_label"), styles.centred, { color: error ? c.danger : c.muted }]}
    >
      {children}
    </Text>
  );
}

export function TvProfiles() {
  const theme = useTheme();
  const { c } = theme;
  const { t } = useI18n();
  const { type } = useTvType();
  const { profiles, activeProfile } = useSessionState();
  const { available } = useAvailability("account");
  const nodes = useFocusNodes();

  /** The profile that waits for a PIN. */
  const [chosen, setChosen] = useState<Profile | null>(null);
  const { pick, busy, error } = usePickProfile(useGateNavigation(), false, setChosen);

  const activeIndex = profiles.findIndex(({ id }) => id === activeProfile?.id);
  const firstIndex = Math.max(0, activeIndex);
  const [entered, setEntered] = useState(false);
  const picks = available && !chosen;
  useNewestProfiles(picks);
  const onTileFocus = useTileFocus(nodes, profiles[firstIndex]?.id, picks);

  const layout = profilesLayout(theme);
  const actions = chosen && [
    t("tvProfiles.chooseAnother"),
    t("tvProfiles.continueAs", { name: chosen.name }),
  ];
  const panel = pinPanelLayout(theme, actions ?? []);
  const gap = chosen ? layout.pinGap : layout.sectionGap;
  const reach = Math.max(avatarReach(layout.avatar), chosen ? panel.ringOuter : 0);
  const markOf = ({ id }: Profile) => chosen && (id === chosen.id ? "chosen" : "dim");

  const padding = {
    paddingHorizontal: layout.frame.x,
    paddingTop: layout.top,
    paddingBottom: layout.bottom,
  };
  return (
    <View
      testID="tv-profiles"
      style={[styles.screen, padding, { gap: layout.headerGap, backgroundColor: c.ground }]}
    >
      <TvBrandHeader wordmark={layout.wordmark} />
      <View style={[styles.content, { gap }]}>
        <View style={[styles.texts, { gap: layout.textGap }]}>
          <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
            {t("whos.title")}
          </Text>
          {picks && <Hint>{t("tvProfiles.helper")}</Hint>}
        </View>
        {available || chosen ? (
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
          // It fills its parent, which is to stand under the title.
          <View>
            <TvUnavailable cap="account" target={target("unavailableRetry")} />
          </View>
        )}
        {chosen && (
          <PinStep key={chosen.id} profile={chosen} layout={panel} onCancel={() => setChosen(null)} />
        )}
        {picks && (
          <View style={[styles.texts, { gap: layout.textGap }]}>
            {error && <Hint error>{error}</Hint>}
            <Hint>{t("tvProfiles.note")}</Hint>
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
