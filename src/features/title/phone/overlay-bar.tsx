import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../../../app/locale-provider";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { withAlpha } from "../../../ui/theme/colour";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";

const BUTTON = SIZES.title.overlayButton;
const ICON = 22;
const VEIL = 0.14;

interface OverlayButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  testID: string;
}

export function OverlayButton({ icon, label, onPress, testID }: OverlayButtonProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, { backgroundColor: pressed ? c.scrimStrong : c.scrim }]}
    >
      <Icon name={icon} size={ICON} color={c.ink} rtl={locale === "ar"} />
    </PressArea>
  );
}

export function CapsuleButton({
  icon,
  label,
  onPress,
  selected,
  testID,
}: OverlayButtonProps & { selected?: boolean }) {
  const { c } = useTheme();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={selected === undefined ? undefined : { selected }}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, pressed && { backgroundColor: withAlpha(c.ink, VEIL) }]}
    >
      <Icon name={icon} size={ICON} color={selected ? c.brand : c.ink} />
    </PressArea>
  );
}

export interface ListControl {
  on: boolean;
  label: string;
  onPress: () => void;
}

interface ActionCapsuleProps {
  list: ListControl;
  onShare: () => void;
  shareLabel: string;
}

export function ActionCapsule({ list, onShare, shareLabel }: ActionCapsuleProps) {
  const { c } = useTheme();
  return (
    <View testID="title-capsule" style={[styles.capsule, { backgroundColor: c.scrim }]}>
      <CapsuleButton
        icon={list.on ? "check" : "plus"}
        label={list.label}
        onPress={list.onPress}
        selected={list.on}
        testID={list.on ? "my-list-on" : "my-list-off"}
      />
      <View style={[styles.divider, { backgroundColor: withAlpha(c.ink, VEIL) }]} />
      <CapsuleButton icon="share" label={shareLabel} onPress={onShare} testID="title-share" />
    </View>
  );
}

interface OverlayBarProps extends Partial<ActionCapsuleProps> {
  onBack: () => void;
}

/** Floats over the page. Until the title is known there is only the way back. */
export function OverlayBar({ onBack, onShare, shareLabel, list }: OverlayBarProps) {
  const { t } = useI18n();
  const { top } = useSafeAreaInsets();
  return (
    <View pointerEvents="box-none" style={[styles.bar, { top: top + tokens.space[2] }]}>
      <OverlayButton icon="back" label={t("title.back")} onPress={onBack} testID="title-back" />
      {list && onShare && shareLabel && (
        <ActionCapsule list={list} onShare={onShare} shareLabel={shareLabel} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    start: tokens.space[2],
    end: tokens.space[2],
    flexDirection: "row",
    justifyContent: "space-between",
  },
  button: {
    alignItems: "center",
    justifyContent: "center",
    width: BUTTON,
    height: BUTTON,
    borderRadius: BUTTON / 2,
  },
  capsule: { flexDirection: "row", alignItems: "center", height: BUTTON, borderRadius: BUTTON / 2 },
  divider: { width: 1, height: tokens.space[6] },
});
