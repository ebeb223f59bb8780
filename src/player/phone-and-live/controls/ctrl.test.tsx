import { expect, it, vi } from "vitest";
import { byTestID, draw, tap } from "../../../testing/render";
import { PlayPause } from "./ctrl";

it("keeps a remote's focus while the viewer waits, and takes no press", async () => {
  const onPress = vi.fn();
  const button = (busy: boolean) => <PlayPause busy={busy} pause onPress={onPress} testID="pause" />;
  const { redraw, unmount } = await draw(button(false), "en", "tv");
  const focused = byTestID("pause");
  focused?.focus();
  await redraw(button(true));
  await tap("pause");
  expect([document.activeElement, focused?.ariaBusy ?? focused?.getAttribute("aria-busy")]).toEqual([
    byTestID("pause"),
    "true",
  ]);
  expect(onPress).not.toHaveBeenCalled();
  await redraw(button(false));
  await tap("pause");
  expect([document.activeElement, onPress.mock.calls.length]).toEqual([focused, 1]);
  await unmount();
});
