import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { byTestID, draw, tap } from "../../testing/render";
import { Toast } from "./toast";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

test("each message has its full time, and the toast never hides itself", async () => {
  const onDismiss = vi.fn();
  const undo = { label: "Undo", onPress: vi.fn(), testID: "undo" };
  const toast = (message: string, visible = true) => (
    <Toast message={message} visible={visible} onDismiss={onDismiss} action={undo} testID="toast" />
  );
  const { redraw, unmount } = await draw(toast("Removed", false));
  await wait(5000);
  expect([byTestID("toast"), onDismiss.mock.calls.length]).toEqual([null, 0]);

  await redraw(toast("Removed"));
  await wait(3999);
  await redraw(toast("Removed two"));
  await wait(3999);
  await tap("undo");
  expect([undo.onPress.mock.calls.length, onDismiss.mock.calls.length]).toEqual([1, 0]);
  await wait(1);
  expect([byTestID("toast")?.textContent, onDismiss.mock.calls.length]).toEqual(["Removed two", 1]);

  await redraw(toast("Removed three"));
  await unmount();
  await wait(4000);
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test("the toast stays while its action has focus, and has its full time again afterwards", async () => {
  const onDismiss = vi.fn();
  const undo = { label: "Undo", onPress: vi.fn(), testID: "undo" };
  const toast = (message: string, action?: typeof undo) => (
    <Toast message={message} visible onDismiss={onDismiss} action={action} />
  );
  const { redraw } = await draw(toast("Removed", undo));
  const button = byTestID("undo");
  await act(() => button?.focus());
  await wait(20_000);
  expect(onDismiss).not.toHaveBeenCalled();
  await act(() => button?.blur());
  await wait(3999);
  expect(onDismiss).not.toHaveBeenCalled();
  await wait(1);
  expect(onDismiss).toHaveBeenCalledOnce();

  // An action that goes away under focus keeps nothing open.
  await act(() => button?.focus());
  await redraw(toast("Not removed"));
  await wait(4000);
  expect(onDismiss).toHaveBeenCalledTimes(2);
});
