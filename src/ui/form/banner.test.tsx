import { AccessibilityInfo } from "react-native";
import { expect, test, vi } from "vitest";
import { draw } from "../../testing/render";
import { Banner } from "./banner";

test("an error asks for the reader's attention each time that it says something new", async () => {
  const focus = vi.spyOn(AccessibilityInfo, "setAccessibilityFocus");
  const { redraw, unmount } = await draw(<Banner kind="info" message="Paused" />);
  expect(focus).toHaveBeenCalledTimes(0);
  await redraw(<Banner message="Wrong code" />);
  await redraw(<Banner message="Wrong code" />);
  expect(focus).toHaveBeenCalledTimes(1);
  await redraw(<Banner message="Locked" />);
  expect(focus).toHaveBeenCalledTimes(2);
  await unmount();
});
