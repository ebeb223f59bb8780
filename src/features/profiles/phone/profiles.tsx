/*
 * Shows the profiles to choose from, and a mode for managing them. Profiles keeps the mode and
 * draws the frame, with insets, back button and heading; ProfileChoice draws the tiles and buttons
 * and asks for the mode to change through onManage. A press on a tile goes to usePickProfile,
 * which is told the mode. When the account service is unavailable, the choice is replaced by a
 * notice whose back action refreshes the session.
 */
import { useRoute } from "@react-navigation/native";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { canAdd, canManage } from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { Button } from "../../../ui/controls/button";
import { Banner } from "../../../ui/form/banner";
import { Heading } from "../../../ui/form/heading";
import { TopBarButton } from "../../../ui/form/top-bar-button";
import { EmptyState } from "../../../ui/status/empty-state";
import { Unavailable } from "../../../ui/status/unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { usePickProfile } from "../use-pick-profile";
import { AddProfileButton, ProfileButton } from "./profile-button";

interface ChoiceProps {
  /**
   * The mode in effect, after the check that the active profile may manage, and not the bare wish
   * for it.
   */
  editing: boolean;
  onManage: (managing: boolean) => void;
}

/**
 * Tiles, the add tile, notices and the button that switches the mode. The first tile has the test
 * ID "whos-profile-first" whatever its id, so a test can reach it without knowing one.
 */
function ProfileChoice({ editing, onManage }: ChoiceProps) {
  const { t } = useI18n();
  const navigation = useGateNavigation();
  const { profiles, activeProfile } = useSessionState();
  // While busy holds an id, the profile tiles, the add tile and the manage button are all
  // disabled, so that a second choice cannot start beside the first.
  const { pick, busy, error } = usePickProfile(navigation, editing);
  // Without this right, the add tile and the mode buttons are left out and a notice is shown in
  // their place.
  const mayManage = canManage(activeProfile);
  // A full account loses the add tile in both modes, but the notice that explains it appears only
  // while editing.
  const isFull = !canAdd(profiles);
  return (
    <>
      {error && <Banner testID="whos-error" message={error} />}
      {profiles.length === 0 && <EmptyState testID="whos-empty" message={t("whos.empty")} />}
      <View style={styles.tiles}>
        {profiles.map((profile, index) => (
          <ProfileButton
            key={profile.id}
            testID={`whos-profile-${index === 0 ? "first" : profile.id}`}
            profile={profile}
            active={profile.id === activeProfile?.id}
            editing={editing}
            busy={busy}
            onPress={() => pick(profile)}
          />
        ))}
        {mayManage && !isFull && (
          <AddProfileButton disabled={busy !== null} onPress={() => navigation.navigate("ProfileEdit")} />
        )}
      </View>
      {!mayManage && <Banner kind="info" testID="whos-refused" message={t("whos.refused")} />}
      {editing && isFull && <Banner kind="info" testID="whos-full" message={t("whos.full")} />}
      {mayManage &&
        (editing ? (
          <Button label={t("whos.done")} onPress={() => onManage(false)} testID="whos-done" />
        ) : (
          <Button
            variant="secondary"
            icon="pencil"
            label={t("whos.manage")}
            disabled={busy !== null}
            onPress={() => onManage(true)}
            testID="whos-manage"
          />
        ))}
    </>
  );
}

/**
 * The back button needs a screen to go back to and is hidden while editing, where the done button
 * ends the mode. Its bar stays in place with a minimum height, so the heading does not jump when
 * the button goes.
 */
export function Profiles() {
  const { c } = useTheme();
  const { t } = useI18n();
  const insets = useSafeAreaInsets();
  const navigation = useGateNavigation();
  const { manage } = (useRoute().params ?? {}) as { manage?: boolean };
  const { activeProfile, refresh } = useSessionState();
  const { available } = useAvailability("account");
  // The route sets only the starting mode; later changes of the parameter are not followed. The
  // strict comparison means that a string such as "true" does not start the managing mode.
  const [managing, setManaging] = useState(manage === true);
  // Worked out on each render, so the mode ends at once if the active profile may not manage. The
  // wish itself stays in managing and takes effect again if a profile that may manage becomes
  // active.
  const editing = managing && canManage(activeProfile);
  return (
    <ScrollView
      testID="whos-watching"
      style={{ backgroundColor: c.ground }}
      contentContainerStyle={[
        styles.page,
        { paddingTop: insets.top + tokens.space[2], paddingBottom: insets.bottom + tokens.space[8] },
      ]}
    >
      <View style={styles.bar}>
        {navigation.canGoBack() && !editing && (
          <TopBarButton icon="back" label={t("nav.back")} onPress={navigation.goBack} testID="whos-close" />
        )}
      </View>
      <Heading
        center
        title={t(editing ? "whos.manageTitle" : "whos.title")}
        body={t(editing ? "whos.manageLede" : "whos.lede")}
      />
      {available ? (
        <ProfileChoice editing={editing} onManage={setManaging} />
      ) : (
        <Unavailable cap="account" inline onBack={() => void refresh()} />
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: tokens.space[6], paddingHorizontal: tokens.space[4] },
  bar: { minHeight: tokens.size.targetMin, flexDirection: "row" },
  tiles: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "center",
    rowGap: tokens.space[6],
    columnGap: tokens.space[8],
  },
});
