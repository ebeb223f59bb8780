import { Pressable, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../../app/locale-provider";
import { useActiveProfile, useSession } from "../../../app/session/session-provider";
import { type Navigate, pressAvatar, useGateNavigation } from "../../../app/session/sign-in-gates";
import { BrandMark } from "../../../ui/brand/brand-mark";
import { Wordmark } from "../../../ui/brand/wordmark";
import { Badge } from "../../../ui/controls/badge";
import { Icon } from "../../../ui/controls/icon";
import { InitialTile } from "../../../ui/controls/initial-tile";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface BrandBarProps {
  /** Lies over the content. */
  overlay?: boolean;
  /** Has a ground of its own there. */
  solid?: boolean;
}

const AVATAR_INITIAL = 16;

function Avatar() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const me = useSession();
  const profile = useActiveProfile();
  const { navigate }: { navigate: Navigate } = useGateNavigation();

  function label() {
    if (profile?.kind === "kids") return t("kids.askGrownUp");
    if (profile) return t("nav.profile", { name: profile.name });
    return t(locale === "ar" ? "nav.myAccount" : "nav.myBrand");
  }
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label()}
      onPress={() => pressAvatar(me, profile, navigate)}
      testID="top-bar-avatar"
      style={styles.avatar}
    >
      {profile ? (
        <InitialTile
          size={SIZES.topBar.avatar}
          initialSize={AVATAR_INITIAL}
          radius={tokens.radius.md}
          name={profile.name}
          colour={profile.avatarColour}
        />
      ) : (
        <Icon name="account" color={c.ink} />
      )}
    </Pressable>
  );
}

/** The top of the phone's home: who this is, and who is watching. */
export function BrandBar({ overlay = false, solid = false }: BrandBarProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { top } = useSafeAreaInsets();
  const isKids = useActiveProfile()?.kind === "kids";
  const name = brand.name[locale];
  return (
    <View
      testID="home-top-bar"
      pointerEvents="box-none"
      style={[
        styles.bar,
        { minHeight: SIZES.topBar.minHeight + top, paddingTop: top },
        overlay && styles.overlay,
        overlay && solid && { backgroundColor: c.ground },
      ]}
    >
      <BrandMark size={overlay ? SIZES.modernHero.markSize : SIZES.topBar.mark} label={name} />
      {!overlay && <Wordmark accessibilityRole="header" style={typeStyle(locale, "rail_title", 500)} />}
      {isKids && (
        <View>
          <Badge variant="kids" label={t("kids.badge")} testID="kids-badge" />
        </View>
      )}
      <View pointerEvents="none" style={styles.space} />
      <Avatar />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    paddingStart: tokens.space[4],
    paddingEnd: tokens.space[2],
  },
  overlay: { position: "absolute", top: 0, start: 0, end: 0, zIndex: 1 },
  space: { flex: 1 },
  avatar: {
    alignItems: "center",
    justifyContent: "center",
    width: tokens.size.targetMin,
    height: tokens.size.targetMin,
    borderRadius: tokens.size.targetMin / 2,
  },
});
