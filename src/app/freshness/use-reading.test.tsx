/*
 * Drives `useReading` through a real navigation stack with a fake clock. The test captures the
 * listeners that `startMoments` registers, then fires them by hand to play the lifecycle, a
 * recovery and the first content. Each step compares the occasions and cancellations logged since
 * the step began, so the steps build on each other and their order matters.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { act } from "react";
import { expect, it, vi } from "vitest";
import type { LifecycleState } from "vyx-common/models/ports";
import { draw } from "../../testing/render";
import { startMoments } from "./moments";
import { END_CHECK_MS, END_RETRY_MS, type Occasion, useReading } from "./use-reading";

/**
 * `vi.mock` is hoisted above the imports, so the timers that its factory hands out must be hoisted
 * too, and their module loaded dynamically.
 */
const { timers } = await vi.hoisted(async () => {
  const { createFakeTimers } = await import("vyx-common/models/memory-ports");
  return { timers: createFakeTimers(1_000_000) };
});
vi.mock("../../platform/timers", () => ({ timers }));

/**
 * The mocks and `endsAt` live outside the component because `useReading` depends on their
 * identity: a new `read` on each render would make the focus effect read again.
 */
const reads = { shown: vi.fn<(occasion: Occasion) => () => void>(), alsoCovered: vi.fn() };
const endsAt = timers.now() + 60_000;

function Screen() {
  useReading(reads.shown, { endsAt });
  useReading(reads.alsoCovered, { whileCovered: true });
  return null;
}

const Stack = createNativeStackNavigator<ParamListBase>();

it("reads again whenever what is shown may no longer be true", async () => {
  let setState: (state: LifecycleState) => void = () => {};
  let recover = () => {};
  let receiveContent = () => {};
  const unsubscribe = () => {};
  startMoments(
    {
      subscribe(listener) {
        setState = listener;
        return unsubscribe;
      },
    },
    {
      onRetry(listener) {
        recover = listener;
        return unsubscribe;
      },
    },
    (listener) => {
      receiveContent = listener;
    },
  );

  let log: string[] = [];
  reads.shown.mockImplementation((occasion) => {
    log.push(occasion);
    return () => log.push(`no longer ${occasion}`);
  });
  const navigation = createNavigationContainerRef<ParamListBase>();
  const { unmount } = await draw(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Screen" component={Screen} />
        <Stack.Screen name="Other">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Clears the log and the calls of `alsoCovered` first, so that expectations cover this one
  // change.
  async function after(change: () => void) {
    log = [];
    reads.alsoCovered.mockClear();
    await act(async () => change());
    return log;
  }

  expect(log).toEqual(["opened"]);
  expect(await after(() => setState("background"))).toEqual([]);
  expect(await after(() => setState("active"))).toEqual(["no longer opened", "back"]);
  expect(await after(receiveContent)).toEqual(["no longer back", "content"]);
  expect(await after(recover)).toEqual(["no longer content", "recovered"]);

  expect(await after(() => navigation.navigate("Other"))).toEqual(["no longer recovered"]);
  // The end passes at 60 s, but the checks up to 90 s find the screen covered. They leave the due
  // time as it is, so the end is still noticed after the return.
  expect(await after(() => timers.advance(60_000 + END_CHECK_MS))).toEqual([]);
  expect(await after(() => setState("active"))).toEqual([]);
  expect(await after(recover)).toEqual([]);
  // Under the other screen a recovery reaches just the reading with `whileCovered`.
  expect(reads.alsoCovered).toHaveBeenCalledExactlyOnceWith("recovered");

  // `toContain`, because the log also holds the cancellation that precedes a reading.
  expect(await after(() => navigation.goBack())).toContain("back");
  expect(await after(() => timers.advance(END_CHECK_MS))).toContain("ended");
  // The reading at 1,120,000 moved the due time to 1,420,000. This step stops at 1,419,999, and
  // the next passes the check that falls exactly on the due time.
  expect(await after(() => timers.advance(END_RETRY_MS - 1))).toEqual([]);
  expect(await after(() => timers.advance(END_CHECK_MS))).toContain("ended");
  await after(() => setState("background"));
  expect(await after(() => timers.advance(2 * END_RETRY_MS))).toEqual([]);
  await unmount();
});
