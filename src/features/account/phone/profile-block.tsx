import { StyleSheet, Text, View } from "react-native";
import { profileNoteKey } from "vyx-common/models/account";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { Badge } from "../../../ui/controls/badge";
import { Button } from "../../../ui/controls/button";
import { PressArea } from "../../../ui/controls/press-area";
import { KidsBand } from "../../../ui/status/kids-band";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { ProfileAvatar } from "../../profiles";
import { Caption } from "./account-group";
import type { GroupProps } from "./use-account-page";

const faceOf = ({ name, avatarColour, hasPin }: Profile) => ({ name, colour: avatarColour, locked: hasPin });

function Watching({ page, profile }: GroupProps & { profile: Profile }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { name } = profile;
  return (
    <View style={styles.row}>
      <ProfileAvatar {...faceOf(profile)} size="current" />
      <View style={styles.texts}>
        <Text
          numberOfLines={1}
          accessibilityLabel={t("account.watching", { name })}
          testID="account-watching"
          style={[typeStyle(locale, "heading"), { color: c.ink }]}
        >
          {name}
        </Text>
        <Caption>{t(profileNoteKey(profile, page.profiles))}</Caption>
        {page.kids && <Badge variant="kids" label={t("kids.badge")} testID="kids-badge" />}
      </View>
      {!page.kids && (
        <Button
          testID="account-edit-profile"
          label={t("account.edit")}
          variant="secondary"
          size="md"
          onPress={() => page.navigate("ProfileEdit", { profileId: profile.id })}
        />
      )}
    </View>
  );
}

function switchLabelKey({ kind, hasPin }: Profile) {
  if (kind === "kids") return "account.switchKids";
  return hasPin ? "account.switchLocked" : "account.switchTo";
}

function OtherProfiles({ page, others }: GroupProps & { others: readonly Profile[] }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { busy, pick } = page;
  return (
    <>
      <Caption>{t("account.switchProfile")}</Caption>
      <View style={styles.others}>
        {others.map((other, index) => (
          <PressArea
            key={other.id}
            accessibilityRole="button"
            accessibilityLabel={t(switchLabelKey(other), { name: other.name })}
            accessibilityState={{ disabled: busy !== null }}
            disabled={busy !== null}
            onPress={() => void pick(other)}
            testID={`account-profile-${index + 1}`}
            style={[styles.other, busy === `profile-${other.id}` && styles.busy]}
          >
            <ProfileAvatar {...faceOf(other)} size="switch" />
            <Text numberOfLines={1} style={[typeStyle(locale, "label"), { color: c.ink }]}>
              {other.name}
            </Text>
          </PressArea>
        ))}
      </View>
    </>
  );
}

function AdultActions({ page }: GroupProps) {
  const { t } = useI18n();
  const others = page.profiles.filter(({ id }) => id !== page.profile?.id);
  return (
    <>
      {others.length > 0 && <OtherProfiles page={page} others={others} />}
      <View style={styles.buttons}>
        <Button
          testID="account-switch-profile"
          label={t("account.switchProfile")}
          variant="secondary"
          size="md"
          style={styles.button}
          onPress={() => page.navigate("Profiles")}
        />
        <Button
          testID="account-manage-profiles"
          label={t("account.manageProfiles")}
          variant="ghost"
          size="md"
          icon="pencil"
          style={styles.button}
          onPress={() => page.navigate("Profiles", { manage: true })}
        />
      </View>
    </>
  );
}

function KidsActions({ page }: GroupProps) {
  const { t } = useI18n();
  const { policy, error } = page.policy;
  return (
    <>
      <KidsBand policy={policy} failed={error !== undefined && !policy} />
      <Button
        testID="kids-ask-grown-up"
        label={t("kids.askGrownUp")}
        accessibilityLabel={`${t("kids.askGrownUp")}. ${t("kids.askHint")}`}
        variant="secondary"
        icon="lock"
        onPress={() => page.navigate("Profiles")}
      />
    </>
  );
}

/** Who is watching, and who else could be. */
export function ProfileBlock({ page }: GroupProps) {
  const { profile, kids } = page;
  if (!profile) return null;
  return (
    <View testID="account-profiles" style={styles.block}>
      <Watching page={page} profile={profile} />
      {kids ? <KidsActions page={page} /> : <AdultActions page={page} />}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: tokens.space[4], paddingHorizontal: tokens.space[4] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[4] },
  texts: { flex: 1, gap: tokens.space[1] },
  others: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[4] },
  other: {
    alignItems: "center",
    gap: tokens.space[2],
    minWidth: tokens.space[16],
    maxWidth: tokens.space[24],
  },
  busy: { opacity: 0.5 },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[3] },
  // As wide as each other, unless a language needs more for one of them.
  button: { flexGrow: 1 },
});
