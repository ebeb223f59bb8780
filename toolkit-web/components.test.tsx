import { act, useState } from "react";
import {
  Animated,
  BackHandler,
  FlatList,
  Keyboard,
  Modal,
  Platform,
  Pressable,
  ScrollView,
  TextInput,
  TVEventHandler,
  TVFocusGuideView,
  View,
  type ViewProps,
} from "react-native";
import { afterEach, expect, test, vi } from "vitest";
import { createAnimatedComponent } from "./create-animated-component";
import { byTestID, focusedTestID, layOut, pressKey, render } from "./testing";

const clean: (() => void)[] = [];

afterEach(() => {
  for (const undo of clean.splice(0)) undo();
});

async function show(...[element, device]: Parameters<typeof render>) {
  const { unmount, ...shown } = await render(element, device);
  clean.push(unmount);
  return shown;
}

test("everything renders without a layout, and keys do no harm there", async () => {
  await show(
    <View>
      <ScrollView horizontal contentOffset={{ x: 10, y: 0 }}>
        <Animated.View testID="animated" />
      </ScrollView>
      <FlatList data={["a", "b"]} renderItem={({ item }) => <Pressable testID={item} />} />
      <Modal visible={false} />
    </View>,
  );
  await pressKey("ArrowDown");
  await pressKey("ArrowRight", 3);
  expect(byTestID("animated")).not.toBeNull();
  expect(focusedTestID()).toBe("a");
});

test("Select presses after the remote action was heard", async () => {
  const heard: string[] = [];
  const subscription = TVEventHandler.addListener(({ eventType, eventKeyAction }) =>
    heard.push(`${eventType} ${eventKeyAction}`),
  );
  clean.push(() => subscription?.remove());
  await show(<Pressable testID="play" hasTVPreferredFocus onPress={() => heard.push("pressed")} />);
  expect(focusedTestID()).toBe("play");
  await pressKey("Enter");
  expect(heard).toEqual(["select 0", "select 1", "pressed"]);
});

test("a long Select is a long press, and only that", async () => {
  vi.useFakeTimers();
  clean.push(() => vi.useRealTimers());
  const onPress = vi.fn();
  const onLongPress = vi.fn();
  await show(<Pressable hasTVPreferredFocus {...{ onPress, onLongPress }} />);
  await act(async () => {
    window.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter" }));
    vi.advanceTimersByTime(600);
    window.dispatchEvent(new KeyboardEvent("keyup", { key: "Enter" }));
  });
  expect(onLongPress).toHaveBeenCalledOnce();
  expect(onPress).not.toHaveBeenCalled();
});

test("Back asks the newest handler first and leaves when none takes it", async () => {
  const asked: string[] = [];
  const exit = vi.spyOn(BackHandler, "exitApp");
  const add = (name: string, answer: boolean) =>
    BackHandler.addEventListener("hardwareBackPress", () => {
      asked.push(name);
      return answer;
    });
  const older = add("older", true);
  const newer = add("newer", false);
  await pressKey("Escape");
  expect(asked).toEqual(["newer", "older"]);
  expect(exit).not.toHaveBeenCalled();
  older.remove();
  newer.remove();
  await pressKey("Backspace");
  expect(exit).toHaveBeenCalledOnce();
});

function Zones() {
  const [target, setTarget] = useState<View | null>(null);
  return (
    <>
      <Pressable testID="outside" hasTVPreferredFocus />
      <TVFocusGuideView testID="zone" destinations={[target]}>
        <Pressable testID="first" />
        <Pressable testID="target" ref={setTarget} />
      </TVFocusGuideView>
    </>
  );
}

test("entering a zone leads to its destination", async () => {
  await show(<Zones />);
  layOut({
    outside: { left: 0, top: 0, right: 100, bottom: 100 },
    zone: { left: 0, top: 200, right: 900, bottom: 300 },
  });
  await pressKey("ArrowDown");
  expect(focusedTestID()).toBe("target");
});

test("a text field is edited from Select to Escape, which the keyboard's events tell", async () => {
  const shown: boolean[] = [];
  const appearing = Keyboard.addListener("keyboardDidShow", () => shown.push(true));
  const leaving = Keyboard.addListener("keyboardDidHide", () => shown.push(false));
  clean.push(appearing.remove, leaving.remove);
  await show(<TextInput testID="field" />);
  await act(async () => byTestID("field")?.requestTVFocus());
  expect([focusedTestID(), shown.length]).toEqual(["field", 0]);
  await pressKey("Enter");
  expect(shown).toEqual([true]);
  await pressKey("Escape");
  expect([focusedTestID(), shown]).toEqual(["field", [true, false]]);
});

test("an animation moves a view without drawing it again", async () => {
  const progress = new Animated.Value(0);
  let drawn = 0;
  const Counted = createAnimatedComponent((props: ViewProps) => {
    drawn += 1;
    return <View {...props} />;
  });
  const tree = () => {
    const shift = progress.interpolate({ inputRange: [0, 1], outputRange: [8, 0] });
    return <Counted testID="moved" style={{ opacity: progress, transform: [{ translateY: shift }] }} />;
  };
  const { rerender } = await show(tree());
  const state = () => [byTestID("moved")?.style.opacity, byTestID("moved")?.style.transform];
  expect(state()).toEqual(["0", "translateY(8px)"]);

  progress.setValue(0.5);
  expect([state(), drawn]).toEqual([["0.5", "translateY(4px)"], 1]);

  Animated.timing(progress, { toValue: 1, duration: 20, useNativeDriver: true }).start();
  await rerender(tree());
  await vi.waitFor(() => expect(state()).toEqual(["1", "translateY(0px)"]));
  expect(drawn).toBe(2);
});

test("accessibility states are the browser's own", async () => {
  await show(<Pressable testID="tab" accessibilityRole="tab" accessibilityState={{ selected: true }} />);
  expect(byTestID("tab")?.getAttribute("aria-selected")).toBe("true");
});

test("a view that is read as one has its label where a page would read what is inside", async () => {
  await show(
    <View accessible accessibilityLabel="Rated 13+" testID="rating">
      <View accessible accessibilityRole="header" accessibilityLabel="Films" testID="heading" />
    </View>,
  );
  const roles = ["rating", "heading"].map((testID) => byTestID(testID)?.getAttribute("role"));
  expect(roles).toEqual(["img", "heading"]);
});

test("start is where the reading direction of the surroundings begins", async () => {
  const mark = (testID: string) => <View testID={testID} style={{ start: 5 }} />;
  await show(
    <View style={{ direction: "rtl" }}>
      {mark("mirrored")}
      <View style={[{ direction: "ltr" }]}>{mark("kept")}</View>
    </View>,
  );
  const sides = ["mirrored", "kept"].map((testID) => {
    const { left, right } = getComputedStyle(byTestID(testID) as HTMLElement);
    return [left, right];
  });
  expect(sides).toEqual([
    ["", "5px"],
    ["5px", ""],
  ]);
});

test("the engine sleeps on a phone", async () => {
  await show(<Pressable testID="button" hasTVPreferredFocus />, "phone");
  expect(Platform.isTV).toBe(false);
  await pressKey("ArrowDown");
  expect(focusedTestID()).toBeUndefined();
});

test("a new layout direction waits for the next load", async () => {
  const { I18nManager } = await import("react-native");
  I18nManager.forceRTL(true);
  expect(I18nManager.isRTL).toBe(false);
  vi.resetModules();
  const reloaded = await import("react-native");
  expect(reloaded.I18nManager.isRTL).toBe(true);
  expect(document.documentElement.dir).toBe("rtl");
});
