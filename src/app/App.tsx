import { View } from "react-native";
import { colors } from "../ui/tokens";

export function App() {
  return <View testID="root" style={{ flex: 1, backgroundColor: colors.ground }} />;
}
