import { StyleSheet, View } from "react-native";
import { Spinner } from "../../ui/status/spinner";

const SIZE = 96;

export const PlayerSpinner = () => (
  <View testID="tv-player-loading" pointerEvents="none" style={styles.cover}>
    <Spinner size={SIZE} />
  </View>
);

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
});
