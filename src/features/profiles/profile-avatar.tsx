import { StyleSheet, View } from "react-native";
import { Icon } from "../../ui/controls/icon";
import { InitialTile } from "../../ui/controls/initial-tile";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { type AvatarSize, PROFILE_UI } from "./profile-ui";

interface ProfileAvatarProps {
  name: string;
  /** As the service names it. */
  colour: string;
  size?: AvatarSize;
  locked?: boolean;
  /** A press edits the profile. */
  editing?: boolean;
  label?: string;
}

const { lockRing, add, pencil } = PROFILE_UI;

function LockChip({ size }: { size: number }) {
  const { c } = useTheme();
  const side = size + 2 * lockRing;
  return (
    <View
      style={[styles.lock, { width: side, height: side, backgroundColor: c.raised, borderColor: c.ground }]}
    >
      <Icon name="lock" size={tokens.space[4]} color={c.ink} />
    </View>
  );
}

export function ProfileAvatar(props: ProfileAvatarProps) {
  const { name, colour, size = "picker", locked = false, editing = false, label } = props;
  const { c } = useTheme();
  const { tile, initial, lock } = PROFILE_UI.avatar[size];
  return (
    <InitialTile size={tile} initialSize={initial} name={name} colour={colour} label={label} plain={editing}>
      {editing && (
        <View style={[styles.scrim, { backgroundColor: c.scrim }]}>
          <Icon name="pencil" size={pencil} color={c.onPlayer} />
        </View>
      )}
      {locked && !editing && <LockChip size={lock} />}
    </InitialTile>
  );
}

/** Stands among the profiles where another one may be added. */
export function AddProfileTile() {
  const { c } = useTheme();
  return (
    <View style={[styles.add, { backgroundColor: c.surface, borderColor: c.faint }]}>
      <Icon name="plus" size={add.icon} color={c.muted} />
    </View>
  );
}

const centred = { alignItems: "center", justifyContent: "center" } as const;
const { tile: ADD_SIZE } = PROFILE_UI.avatar.picker;

const styles = StyleSheet.create({
  scrim: { ...StyleSheet.absoluteFill, ...centred, borderRadius: tokens.radius.lg },
  lock: {
    ...centred,
    position: "absolute",
    bottom: -2 * lockRing,
    end: -2 * lockRing,
    borderWidth: lockRing,
    borderRadius: tokens.radius.md + lockRing,
  },
  add: {
    ...centred,
    width: ADD_SIZE,
    height: ADD_SIZE,
    borderWidth: add.border,
    borderRadius: tokens.radius.lg,
  },
});
