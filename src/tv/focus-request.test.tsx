import { act, createRef, useState } from "react";
import { Pressable, View } from "react-native";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setDevice } from "../../toolkit-web/device";
import { byTestID, focusedTestID, render } from "../../toolkit-web/testing";
import { direction } from "../platform/window/layout-direction";
import { focusLinks } from "./focus-links";
import { useFocusNodes } from "./focus-nodes";
import { requestFocus, requestFocusUntil } from "./focus-request";
import type { FocusView } from "./focus-target";
import { FocusZone } from "./focus-zone";
import { noteRemoteKey } from "./remote";

beforeEach(() => {
  setDevice("tv");
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A control that notes when it is asked for focus. */
function control() {
  const askedAt: number[] = [];
  const start = Date.now();
  const view = { requestTVFocus: () => askedAt.push(Date.now() - start) } as unknown as FocusView;
  return { askedAt, view };
}

test.each([
  ["until the schedule ends", () => false, undefined, [0, 80, 300, 800, 1500, 3000]],
  ["until a key is pressed", () => false, 100, [0, 80]],
  ["until it is done", (elapsedMs: number) => elapsedMs >= 300, undefined, [0, 80]],
])("focus is asked for %s", (_, done, keyAtMs, expected) => {
  const { askedAt, view } = control();
  const start = Date.now();
  requestFocusUntil({ current: view }, () => done(Date.now() - start));
  if (keyAtMs) setTimeout(noteRemoteKey, keyAtMs);
  vi.advanceTimersByTime(5000);
  expect(askedAt).toEqual(expected);
});

test("a request can be cancelled, fail, or find nothing to ask", () => {
  const { askedAt, view } = control();
  requestFocusUntil(view, () => false)();
  vi.advanceTimersByTime(5000);
  expect(askedAt).toEqual([]);

  const broken = {
    requestTVFocus: () => {
      throw new Error("gone");
    },
  } as unknown as FocusView;
  expect([null, 7, { current: null }, {} as FocusView, broken, view].map(requestFocus)).toEqual([
    false,
    false,
    false,
    false,
    false,
    true,
  ]);
  setDevice("phone");
  expect(requestFocus(view)).toBe(false);
});

test("links follow the layout's direction and leave out what isn't mounted", () => {
  const links = { start: 1, end: 2, up: { current: null }, down: null };
  expect(focusLinks(links)).toEqual({ nextFocusLeft: 1, nextFocusRight: 2 });
  expect(focusLinks({ ...links, left: 3 })).toEqual({ nextFocusLeft: 3, nextFocusRight: 2 });
  vi.spyOn(direction, "isRtl").mockReturnValue(true);
  expect(focusLinks(links)).toEqual({ nextFocusLeft: 2, nextFocusRight: 1 });
  setDevice("phone");
  expect(focusLinks(links)).toEqual({});
});

test("a zone sets its destinations when they change, and again until the platform has found them", async () => {
  const sent: number[] = [];
  const follow = (view: View | null) => {
    if (!view) return;
    const guide = view as unknown as { setDestinations(targets: unknown[]): void };
    const { setDestinations } = guide;
    guide.setDestinations = (targets) => {
      sent.push(targets.length);
      setDestinations(targets);
    };
  };
  const zone = (destinations?: number[]) => <FocusZone ref={follow} destinations={destinations} />;
  const screen = await render(zone([1, 2]));
  expect(sent).toEqual([2]);
  vi.advanceTimersByTime(5000);
  expect(sent).toEqual([2, 2, 2, 2, 2, 2]);

  sent.length = 0;
  await screen.rerender(zone([1, 2]));
  vi.advanceTimersByTime(5000);
  expect(sent).toEqual([]);

  await screen.rerender(zone());
  await screen.rerender(zone());
  expect(sent).toEqual([0]);
  await screen.unmount();
});

const focusIn = (testID: string) =>
  act(async () => void byTestID(testID)?.dispatchEvent(new FocusEvent("focusin", { bubbles: true })));

test("focus that reaches the zone itself goes on to its first destination", async () => {
  const onFocus = vi.fn();
  const second = createRef<View>();
  const { unmount } = await render(
    <FocusZone testID="zone" destinations={[null, second]} onFocus={onFocus}>
      <Pressable testID="first" />
      <Pressable testID="second" ref={second} />
    </FocusZone>,
  );
  await focusIn("first");
  expect(onFocus).toHaveBeenCalledOnce();
  expect(focusedTestID()).toBeUndefined();
  await focusIn("zone");
  expect(focusedTestID()).toBe("second");
  await unmount();
});

let draws = 0;

function LinkedScreen() {
  const nodes = useFocusNodes();
  const [isShown, show] = useState(false);
  draws += 1;
  return (
    <View>
      <Pressable ref={nodes.ref("unasked")} />
      <Pressable testID="from" onPress={() => show(true)} {...focusLinks({ down: nodes.node("to") })} />
      {isShown && <Pressable ref={nodes.ref("to")} />}
    </View>
  );
}

test("a screen draws again once a control that it links to is there", async () => {
  const { unmount } = await render(<LinkedScreen />);
  const from = byTestID("from");
  expect([draws, from?.dataset.nextFocusDown]).toEqual([1, undefined]);
  await act(async () => from?.click());
  expect([draws, from?.dataset.nextFocusDown]).toEqual([3, expect.any(String)]);
  await unmount();
});
