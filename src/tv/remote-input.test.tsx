import { NavigationContext } from "@react-navigation/native";
import type { ContextType } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setDevice } from "../../toolkit-web/device";
import { pressKey, render } from "../../toolkit-web/testing";
import { remote, remoteDigits, remoteKeyCount } from "./remote";
import { startRemoteInput } from "./remote-input";
import { useRemoteAction, useRemoteDigit } from "./use-remote-action";

const navigation = { canGoBack: vi.fn(() => true), goBack: vi.fn() };
let stop = () => {};

beforeEach(() => {
  setDevice("tv");
  stop = startRemoteInput({ navigation });
});
afterEach(() => {
  stop();
  vi.clearAllMocks();
});

test("a press acts once, a held key at every repeat, a digit on its own stack", async () => {
  const actions: string[] = [];
  const removers = [
    remote.add((action) => void actions.push(action)),
    remoteDigits.add((digit) => void actions.push(`digit ${digit}`)),
  ];
  await pressKey("ArrowRight");
  await pressKey("ArrowLeft", 2);
  await pressKey("7");
  await pressKey("Enter", 2);
  await pressKey("p");
  expect(actions).toEqual(["focusRight", "focusLeft", "focusLeft", "digit 7", "playPause"]);
  for (const remove of removers) remove();
});

test("a key counts from when it goes down, which is when focus moves", () => {
  const press = (type: "keydown" | "keyup") => {
    const before = remoteKeyCount();
    window.dispatchEvent(new KeyboardEvent(type, { key: "ArrowRight" }));
    return remoteKeyCount() - before;
  };
  expect([press("keydown"), press("keyup")]).toEqual([1, 0]);
});

test("Back goes back once, and leaves the application where it can't", async () => {
  const before = remoteKeyCount();
  await pressKey("Escape");
  expect(navigation.goBack).toHaveBeenCalledOnce();
  expect(remoteKeyCount()).toBeGreaterThan(before);
  expect(document.documentElement.dataset.appExited).toBeUndefined();

  navigation.canGoBack.mockReturnValueOnce(false);
  await pressKey("Escape");
  expect(navigation.goBack).toHaveBeenCalledOnce();
  expect(document.documentElement.dataset.appExited).toBe("true");
});

test("nothing is heard once stopped", async () => {
  stop();
  const before = remoteKeyCount();
  await pressKey("ArrowRight");
  await pressKey("Escape");
  expect(remoteKeyCount()).toBe(before);
  expect(navigation.canGoBack).not.toHaveBeenCalled();
});

let taken: string[] = [];
beforeEach(() => {
  taken = [];
});

function Screen({ name, enabled, takes }: { name: string; enabled?: boolean; takes: boolean }) {
  useRemoteAction((action) => {
    taken.push(`${name} ${action}`);
    return takes;
  }, enabled);
  useRemoteDigit((digit) => taken.push(`${name} ${digit}`), enabled);
  return null;
}

test("a screen keeps its place however often it draws, and leaves it while it is disabled", async () => {
  const screens = (takes: boolean, enabled: boolean) => (
    <>
      <Screen name="under" takes={false} />
      <Screen name="over" takes={takes} enabled={enabled} />
    </>
  );
  const { rerender, unmount } = await render(screens(true, true));
  remote.dispatch("select");
  await rerender(screens(false, true));
  remote.dispatch("select");
  remoteDigits.dispatch("4");
  await rerender(screens(false, false));
  remote.dispatch("select");
  await unmount();
  remote.dispatch("select");
  expect(taken).toEqual(["over select", "over select", "under select", "over 4", "under 4", "under select"]);
});

test("a screen that another one came over takes no key", async () => {
  let isOnTop = true;
  const screen = { isFocused: () => isOnTop } as NonNullable<ContextType<typeof NavigationContext>>;
  const { unmount } = await render(
    <NavigationContext value={screen}>
      <Screen name="screen" takes />
    </NavigationContext>,
  );
  await pressKey("Escape");
  isOnTop = false;
  await pressKey("Escape");
  remoteDigits.dispatch("4");
  await unmount();
  expect(taken).toEqual(["screen back"]);
  expect(navigation.goBack).toHaveBeenCalledOnce();
});
