import { expect, test, vi } from "vitest";
import { focusedTestID, pressKey } from "../../../toolkit-web/testing";
import { byTestID, draw, tap } from "../../testing/render";
import { Button } from "./button";

const state = (name: string) => byTestID("button")?.getAttribute(`aria-${name}`);

test("a busy button refuses presses and says so, but keeps the remote's focus", async () => {
  const onPress = vi.fn();
  const button = (busy: boolean) => <Button label="Continue" testID="button" onPress={onPress} busy={busy} />;
  const { redraw, unmount } = await draw(button(false), "en", "tv");
  await pressKey("ArrowDown");
  await pressKey("Enter");
  expect(onPress).toHaveBeenCalledTimes(1);

  await redraw(button(true));
  await pressKey("Enter");
  await tap("button");
  expect([state("busy"), state("disabled"), state("label")]).toEqual(["true", "true", "Continue"]);
  expect(focusedTestID()).toBe("button");
  expect(onPress).toHaveBeenCalledTimes(1);
  await unmount();
});

test("only a button that can be selected speaks of it", async () => {
  const { redraw, unmount } = await draw(<Button label="Film" testID="button" />);
  expect(state("pressed")).toBeNull();
  await redraw(<Button label="Film" testID="button" selected={false} />);
  expect(state("pressed")).toBe("false");
  await unmount();
});
