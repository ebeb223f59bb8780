import { act } from "react";
import { Pressable, RefreshControl, ScrollView } from "react-native";
import { expect, test, vi } from "vitest";
import { byTestID, render } from "../testing";

const at = (clientX: number, clientY: number) => [{ clientX, clientY }] as unknown as Touch[];

const touch = (type: string, touches: Touch[]) =>
  act(async () => {
    const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches });
    byTestID("card")?.dispatchEvent(event);
  });

async function pull(...path: Touch[][]) {
  await touch("touchstart", at(100, 100));
  for (const touches of path) await touch("touchmove", touches);
  await touch("touchend", []);
}

/** A click follows the release at once. */
const mouse = (path: readonly number[], on = "card") =>
  act(async () => {
    const send = (type: string, clientY = path.at(-1)) =>
      byTestID(on)?.dispatchEvent(new MouseEvent(type, { bubbles: true, clientY }));
    send("mousedown", path[0]);
    for (const y of path.slice(1)) send("mousemove", y);
    send("mouseup");
    send("click");
  });

async function show(refreshing = false) {
  const onRefresh = vi.fn();
  const onPress = vi.fn();
  const { unmount } = await render(
    <>
      <ScrollView
        testID="list"
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        <Pressable testID="card" onPress={onPress} />
      </ScrollView>
      <Pressable testID="tab" onPress={onPress} />
    </>,
    "phone",
  );
  return { onRefresh, onPress, unmount };
}

test.each([
  ["a long pull refreshes", 1, [at(100, 140), at(104, 300)]],
  ["a short one doesn't", 0, [at(100, 140)]],
  ["nor one that is taken back", 0, [at(100, 300), at(100, 90)]],
  ["nor a swipe along a rail", 0, [at(140, 110), at(150, 400)]],
])("%s", async (_, times, path) => {
  const { onRefresh, unmount } = await show();
  await pull(...path);
  expect(onRefresh).toHaveBeenCalledTimes(times);
  await unmount();
});

test("nothing is refreshed from further down, or while it is being refreshed", async () => {
  for (const refreshing of [true, false]) {
    const { onRefresh, unmount } = await show(refreshing);
    if (!refreshing) Object.assign(byTestID("list") ?? {}, { scrollTop: 50 });
    await pull(at(100, 140), at(100, 300));
    expect(onRefresh).not.toHaveBeenCalled();
    await unmount();
  }
});

test("what is pressed next to the list after a pull takes its press", async () => {
  const { onPress, unmount } = await show();
  await pull(at(100, 300));
  await mouse([10], "tab");
  expect(onPress).toHaveBeenCalledOnce();
  await unmount();
});

test("a mouse can pull too, and presses nothing with that", async () => {
  const { onRefresh, onPress, unmount } = await show();
  await mouse([10, 300]);
  expect(onRefresh).toHaveBeenCalledOnce();
  expect(onPress).not.toHaveBeenCalled();
  // The pull swallows what the browser sends in the same turn.
  await new Promise((resolve) => setTimeout(resolve));
  await mouse([10, 13]);
  expect(onPress).toHaveBeenCalledOnce();
  await unmount();
});
