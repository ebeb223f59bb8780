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
