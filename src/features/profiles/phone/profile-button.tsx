/*
 * Draws the tiles of the profile picker: one for a profile, and one that adds a profile. Both are
 * press areas with the same tile style, the same pressed effect and the same name text. They keep
 * no state: the caller says which profile is being opened, and the tiles dim and disable
 * themselves from that.
 */
import { StyleSheet, Text, View } from "react-native";
import { tileLabelKey } from "vyx-common/models/profiles";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { Badge } from "../../../ui/controls/badge";
import { PressArea } from "../../../ui/controls/press-area";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor } from "../../../ui/theme/type-style";
import { AddProfileTile, ProfileAvatar } from "../profile-avatar";
import { PROFILE_UI } from "../profile-ui";

/**
 * For tiles that have to wait while another profile is being opened, and for the add tile while it
 * is disabled.
 */
const WAITING_OPACITY = 0.45;
const PRESSED: { transform: [{ scale: number }] } = { transform: [{ scale: 0.98 }] };

/**
 * Centred text under a tile, cut off after one line unless the caller allows more. The add tile
 * allows two, since its label is a translated phrase.
 */
function Name({ text, lines = 1 }: { text: string; lines?: number }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { size, line } = PROFILE_UI.name;
  return (
    <Text
      numberOfLines={lines}
      style={{
        fontFamily: fontFor(locale, 500),
        fontSize: size,
        lineHeight: line,
        textAlign: "center",
        color: c.ink,
      }}
    >
      {text}
    </Text>
  );
}

interface ProfileButtonProps {
  profile: Profile;
  active: boolean;
  editing: boolean;
  /** The id of the profile that is being opened. */
  busy: string | null;
  /**
   * Called on a press of the tile, which cannot happen while busy names any profile, this one or
   * another.
   */
  onPress: () => void;
  testID: string;
}

export function ProfileButton({ profile, active, editing, busy, onPress, testID }: ProfileButtonProps) {
  const { t } = useI18n();
  const { id, name, kind, avatarColour, hasPin } = profile;
  // Tells the tile being opened from those that wait. If busy is "b", tile "b" keeps its full
  // opacity and is announced as busy, tile "a" is dimmed, and both refuse presses.
  const isBusy = busy === id;
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={t(tileLabelKey(profile, editing), { name })}
      accessibilityState={{ busy: isBusy, selected: active, disabled: busy !== null }}
      disabled={busy !== null}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.tile,
        busy !== null && !isBusy && { opacity: WAITING_OPACITY },
        pressed && PRESSED,
      ]}
    >
      <ProfileAvatar
        name={name}
        colour={avatarColour}
        locked={kind === "adult" && hasPin}
        editing={editing}
      />
      <Name text={name} />
      {kind === "kids" && (
        <View style={styles.badge}>
          <Badge variant="kids" label={t("whos.badgeKids")} />
        </View>
      )}
    </PressArea>
  );
}

/**
 * Has no busy state of its own: while disabled it is dimmed like the waiting profile tiles.
 */
export function AddProfileButton({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  const { t } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={t("whos.add")}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      testID="whos-add"
      style={({ pressed }) => [styles.tile, disabled && { opacity: WAITING_OPACITY }, pressed && PRESSED]}
    >
      <AddProfileTile />
      <Name text={t("whos.add")} lines={2} />
    </PressArea>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: "center",
    gap: tokens.space[2],
    width: PROFILE_UI.avatar.picker.tile + tokens.space[8],
  },
  badge: { alignSelf: "center" },
});
