import { type ReactNode, useRef } from "react";
import { StyleSheet, Text, useWindowDimensions, View } from "react-native";
import type { EdgeInsets } from "react-native-safe-area-context";
import { useI18n } from "../../../app/locale-provider";
import { direction } from "../../../platform/window/layout-direction";
import { Button } from "../../../ui/controls/button";
import { Overlay } from "../../../ui/controls/overlay";
import { Shade } from "../../../ui/controls/shade";
import { SheetBody } from "../../../ui/controls/sheet-body";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { ROOMY, typeStyle } from "../../../ui/theme/type-style";

const { sheetMaxFraction, sheetWidth } = SIZES.player;
const { radius, space } = tokens;

type SideInsets = Pick<EdgeInsets, "left" | "right">;

const NO_INSETS: SideInsets = { left: 0, right: 0 };

export const sideSheetEndPadding = ({ left, right }: SideInsets, rtl: boolean, minimum: number): number =>
  Math.max(rtl ? left : right, minimum);

interface SideSheetProps {
  title: string;
  onClose: () => void;
  closeTestID: string;
  testID: string;
  insets?: SideInsets;
  children: ReactNode;
}

/** A panel at the end side, over the whole height of the player. */
export function SideSheet(props: SideSheetProps) {
  const { title, onClose, closeTestID, testID, insets = NO_INSETS, children } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { width } = useWindowDimensions();
  const heading = useRef<Text>(null);
  return (
    <Overlay onClose={onClose} heading={heading}>
      <View style={styles.cover}>
        <Shade label={t("player.done")} color={c.scrim} onPress={onClose} />
        <View
          testID={testID}
          style={[
            styles.panel,
            {
              width: Math.min(sheetWidth, width * sheetMaxFraction),
              paddingEnd: sideSheetEndPadding(insets, direction.isRtl(), space[4]),
              backgroundColor: c.raised,
            },
          ]}
        >
          <View style={styles.header}>
            <Text
              ref={heading}
              accessibilityRole="header"
              {...ROOMY}
              style={[typeStyle(locale, "body_lg", 500), styles.title, { color: c.ink }]}
            >
              {title}
            </Text>
            <Button
              variant="ghost"
              size="sm"
              label={t("player.done")}
              onPress={onClose}
              testID={closeTestID}
            />
          </View>
          <SheetBody contentContainerStyle={styles.content}>{children}</SheetBody>
        </View>
      </View>
    </Overlay>
  );
}

export function SheetHeading({ children }: { children: string }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <Text accessibilityRole="header" style={[typeStyle(locale, "caption"), { color: c.muted }]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, flexDirection: "row", justifyContent: "flex-end" },
  panel: {
    gap: space[3],
    paddingTop: space[3],
    paddingStart: space[6],
    paddingBottom: space[4],
    borderTopStartRadius: radius.xl,
    borderBottomStartRadius: radius.xl,
  },
  header: { flexDirection: "row", alignItems: "center" },
  title: { flex: 1 },
  content: { gap: space[4], paddingBottom: space[4] },
});
