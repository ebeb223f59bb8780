import { View } from "react-native";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";

/** Says that a box opens a list. */
export function DownMark({ size }: { size: number }) {
  const { c } = useTheme();
  return (
    <View style={{ transform: [{ rotate: "90deg" }] }}>
      <Icon name="chevron" size={size} color={c.muted} rtl={false} />
    </View>
  );
}
