import type { ReactNode } from "react";
import { Modal, Pressable, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

interface BottomSheetProps {
  visible: boolean;
  /** Read out for the shade around the sheet. */
  closeLabel: string;
  /** The system's Back. */
  onClose: () => void;
  onPressOutside?: () => void;
  /** Stands out from a page of pictures: a grip, more room and a darker shade. */
  grip?: boolean;
  /** Asks something that can't wait. */
  alert?: boolean;
  /** Largest share of the window's height, for content that can scroll. */
  maxShare?: number;
  testID?: string;
  children: ReactNode;
}

/** Slides up over the shaded page. */
export function BottomSheet(props: BottomSheetProps) {
  const {
    visible,
    closeLabel,
    onClose,
    onPressOutside,
    grip = false,
    alert = false,
    maxShare = 1,
    testID,
    children,
  } = props;
  const { c, height } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <Modal transparent animationType="slide" visible={visible} onRequestClose={onClose}>
      <Pressable
        // A remote would never get past something as large as the screen.
        focusable={false}
        accessibilityLabel={closeLabel}
        onPress={onPressOutside}
        style={[StyleSheet.absoluteFill, { backgroundColor: grip ? c.scrimStrong : c.scrim }]}
      />
      <View
        accessibilityRole={alert ? "alert" : undefined}
        accessibilityViewIsModal={alert}
        testID={testID}
        style={[
          styles.sheet,
          {
            maxHeight: height * maxShare,
            backgroundColor: c.raised,
            paddingBottom: bottom + tokens.space[grip ? 8 : 4],
          },
        ]}
      >
        {grip && <View style={[styles.grip, { backgroundColor: c.line }]} />}
        {children}
      </View>
    </Modal>
  );
}

const { grip: GRIP } = SIZES.title;

const styles = StyleSheet.create({
  sheet: {
    marginTop: "auto",
    gap: tokens.space[2],
    paddingTop: tokens.space[4],
    paddingHorizontal: tokens.space[4],
    borderTopLeftRadius: tokens.radius.lg,
    borderTopRightRadius: tokens.radius.lg,
  },
  grip: { ...GRIP, marginTop: -tokens.space[2], alignSelf: "center", borderRadius: GRIP.height / 2 },
});
