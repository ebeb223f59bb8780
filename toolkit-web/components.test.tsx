import { useState } from "react";
import {
  Animated,
  FlatList,
  Modal,
  Pressable,
  ScrollView,
  Switch,
  Text,
  TextInput,
  View,
} from "react-native";
import { expect, test } from "vitest";
import { focusedTestID, layOut, pressKey, render } from "./testing";

test("x", async () => {
  function App() {
    const [n, set] = useState(0);
    return (
      <View>
        <Pressable testID="a" hasTVPreferredFocus onPress={() => set(n + 1)} accessibilityRole="button">
          <Text>{n}</Text>
        </Pressable>
        <Pressable testID="b" />
        <TextInput testID="c" />
        <FlatList data={[1, 2]} renderItem={({ item }) => <Text>{item}</Text>} />
        <ScrollView horizontal>
          <Animated.View />
        </ScrollView>
        <Switch />
        <Modal visible={false} />
      </View>
    );
  }
  const { container, unmount } = await render(<App />);
  expect(focusedTestID()).toBe("a");
  await pressKey("Enter");
  expect(container.textContent).toContain("1");
  layOut({ a: { left: 0, right: 10, top: 0, bottom: 10 }, b: { left: 20, right: 30, top: 0, bottom: 10 } });
  await pressKey("ArrowRight");
  expect(focusedTestID()).toBe("b");
  await unmount();
});
