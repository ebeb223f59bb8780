import { View } from "react-native";
import { tokens } from "../ui/tokens";

export function App() {
  return <View testID="root" style={{ flex: 1, backgroundColor: tokens.color.ground }} />;
}
