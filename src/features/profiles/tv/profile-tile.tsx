import { type Ref, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { tileLabelKey } from "vyx-common/models/profiles";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { focusLook } from "../../../tv/focus-look";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { FocusPressable } from "../../../tv/focus-pressable";
import { FocusRing } from "../../../tv/focus-ring";
import { useTvType } from "../../../tv/tv-type";
import { Badge } from "../../../ui/controls/badge";
import { Icon } from "../../../ui/controls/icon";
import { InitialTile } from "../../../ui/controls/initial-tile";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import type { PinPanelLayout } from "./pin-panel-layout";
import type { ProfilesLayout } from "./profiles-layout";

const DIM_OPACITY = 0.45;
const LOCK_BORDER = 4;

interface ProfileTileProps {
  ref?: Ref<View>;
  profile: Profile;
  target: FocusTargetProps;
  layout: ProfilesLayout;
  /** Ring around the chosen profile while its PIN is entered. */
  ring: Pick<PinPanelLayout, "ringInner" | "ringOuter">;
  /** How the tile stands beside an open PIN panel. */
  mark: "chosen" | "dim" | null;
  /** The id of the profile that is being opened. */
  busy: string | null;
  onPress: () => void;
  onFocus: () => void;
}

function LockChip({ side }: { side: number }) {
  const { c } = useTheme();
  const place = { width: side, height: side, bottom: -side / 4, end: -side / 4 };
  return (
    <View style={[styles.lock, place, { backgroundColor: c.raised, borderColor: c.ground }]}>
      <Icon name="lock" size={Math.round(side / 2)} color={c.ink} />
    </View>
  );
}

function ChosenRing({ ring: { ringInner, ringOuter } }: Pick<ProfileTileProps, "ring">) {
  const { c } = useTheme();
  const place = { top: -ringOuter, bottom: -ringOuter, start: -ringOuter, end: -ringOuter };
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      style={[
        styles.ring,
        place,
        {
          borderWidth: ringOuter - ringInner,
          borderRadius: tokens.radius.lg + ringOuter,
          borderColor: c.ink,
        },
      ]}
    />
  );
}

export function ProfileTile(props: ProfileTileProps) {
  const { ref, profile, target, layout, ring, mark, busy, onPress, onFocus } = props;
  const { c } = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const [focused, setFocused] = useState(false);
  const { id, name, kind, avatarColour, hasPin } = profile;
  const isWaiting = busy !== null && busy !== id;
  return (
    <FocusPressable
      {...target}
      ref={ref}
      focusable={mark === null}
      accessibilityRole="button"
      accessibilityLabel={t(tileLabelKey(profile, false), { name })}
      accessibilityState={{ busy: busy === id }}
      onPress={() => busy === null && onPress()}
      onFocus={() => {
        setFocused(true);
        onFocus();
      }}
      onBlur={() => setFocused(false)}
      style={[styles.tile, { width: layout.column }, isWaiting && styles.dim]}
    >
      <View
        style={[
          mark === "dim" && styles.dim,
          focusLook("avatar", focused).container,
          styles.avatar,
          { marginBottom: layout.nameClear },
        ]}
      >
        <InitialTile size={layout.avatar} initialSize={layout.initial} name={name} colour={avatarColour} />
        {mark === "chosen" && <ChosenRing ring={ring} />}
        <FocusRing kind="avatar" focused={focused} radius={tokens.radius.lg} />
        {kind === "adult" && hasPin && <LockChip side={layout.lockChip} />}
      </View>
      <Text numberOfLines={1} style={[type("tv_body", 500), { color: focused ? c.ink : c.muted }]}>
        {name}
      </Text>
      {kind === "kids" && (
        <View style={{ marginTop: layout.nameGap }}>
          <Badge size="tv" variant="kids" label={t("whos.badgeKids")} />
        </View>
      )}
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: "center" },
  dim: { opacity: DIM_OPACITY },
  // The shadow of the focused look follows the corners.
  avatar: { borderRadius: tokens.radius.lg },
  lock: {
    position: "absolute",
    alignItems: "center",
    justifyContent: "center",
    borderWidth: LOCK_BORDER,
    borderRadius: tokens.radius.md,
  },
  ring: { position: "absolute" },
});
