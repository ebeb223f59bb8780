import type { ReactNode } from "react";
import { Modal, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { Shade } from "./shade";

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
  testID?: string;
  children: ReactNode;
}

/** Of the window's height. Content that may need more goes into a `SheetBody`. */
const LARGEST_SHARE = 0.86;

/** Slides up over the shaded page. */
export function BottomSheet(props: BottomSheetProps) {
  const {
    visible,
    closeLabel,
    onClose,
    onPressOutside,
    grip = false,
    alert = false,
    testID,
    children,
  } = props;
  const { c, height } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <Modal transparent animationType="slide" visible={visible} onRequestClose={onClose}>
      <Shade label={closeLabel} color={grip ? c.scrimStrong : c.scrim} onPress={onPressOutside} />
      <View
        accessibilityRole={alert ? "alert" : undefined}
        accessibilityViewIsModal={alert}
        testID={testID}
        style={[
          styles.sheet,
          {
            maxHeight: height * LARGEST_SHARE,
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
