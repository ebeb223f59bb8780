import { act } from "react";
import { View } from "react-native";
import { expect, test } from "vitest";
import { render } from "../../toolkit-web/testing";
import { useFocusNodes } from "./focus-nodes";

let draws = 0;

function Screen({ shown }: { shown: boolean }) {
  const nodes = useFocusNodes();
  draws += 1;
  return (
    <>
      <View testID="found" accessibilityLabel={nodes.node("chip") ? "yes" : "no"} />
      {shown && <View ref={(view) => nodes.ref("chip")(view)} />}
    </>
  );
}

test("a screen draws again when a control comes or goes, not when its reference is made anew", async () => {
  const found = () => document.querySelector('[data-testid="found"]')?.getAttribute("aria-label");
  const { rerender, unmount } = await render(<Screen shown />);
  expect([found(), draws]).toEqual(["yes", 2]);
  await rerender(<Screen shown={false} />);
  expect([found(), draws]).toEqual(["no", 4]);
  await unmount();
  await act(async () => {});
  expect(draws).toBe(4);
});
