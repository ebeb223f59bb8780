import { StyleSheet, View } from "react-native";
import { PIN_LENGTH } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { useTheme } from "../../../ui/theme/theme";
import type { PinPanelLayout } from "./pin-panel-layout";

const OUTLINE = 3;
const PLACES = Array.from({ length: PIN_LENGTH }, (_, place) => place);

/** How many digits have been entered, and not which. */
export function PinDots({ count, layout }: { count: number; layout: PinPanelLayout }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { dot: size, dotGap: gap } = layout;
  return (
    <View
      accessible
      accessibilityLabel={t("pin.cells", { n: count })}
      testID="tv-profiles-pin-dots"
      style={[LEFT_TO_RIGHT, styles.dots, { gap }]}
    >
      {PLACES.map((place) => (
        <View
          key={place}
          style={[
            { width: size, height: size, borderRadius: size / 2 },
            place < count ? { backgroundColor: c.ink } : { borderWidth: OUTLINE, borderColor: c.faint },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ dots: { flexDirection: "row", alignSelf: "flex-start" } });
